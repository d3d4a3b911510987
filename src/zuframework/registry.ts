/** Classes that data chooses by name: views, stage scripts and others. One map for each kind. */
export class NameRegistry<T> {
  #classes = new Map<string, T>();

  constructor(readonly kind: string) {}

  /**
   * Takes what `import.meta.glob` finds. A class is known by the name of its file, or by its `viewName` where the name
   * cannot be a file's.
   */
  fill(modules: Record<string, Record<string, unknown>>): void {
    for (const [path, module] of Object.entries(modules)) {
      const file = path.slice(path.lastIndexOf('/') + 1).replace(/\.ts$/, '');
      const found = module[file] ?? module.default;
      if (typeof found === 'function')
        this.add((found as { viewName?: string }).viewName ?? file, found as T);
    }
  }

  add(name: string, type: T): void {
    const known = this.#classes.get(name);
    if (known && known !== type) throw new Error(`two ${this.kind} are called ${name}`);
    this.#classes.set(name, type);
  }

  get(name: string): T | undefined {
    return this.#classes.get(name);
  }

  names(): string[] {
    return [...this.#classes.keys()];
  }
}
