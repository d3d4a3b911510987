import type { ZuModuleBase, ZuModuleClass } from './ZuModuleBase';

export class ZuSdkModuleLoader {
  /** Each module is followed by those that it brings. One that fails to start holds up nobody. */
  static initAllModules(classes: readonly ZuModuleClass[]): ZuModuleBase[] {
    const modules = classes.flatMap((Module) => {
      const module = new Module();
      return [module, ...module.loadSubModules()];
    });
    console.debug(
      'ZuSdkModuleLoader.initAllModules',
      modules.map((module) => module.constructor.name).join(),
    );
    for (const module of modules) {
      try {
        module.init();
      } catch (error) {
        console.error('ZuSdkModuleLoader: a module does not start', module.constructor.name, error);
      }
    }
    return modules;
  }
}
