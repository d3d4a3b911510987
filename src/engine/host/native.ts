import type { NativeHost } from './host';

/**
 * What a native app has put into its web view before the page opens. It has the methods of its class, and of the members of
 * `NativeHost` as many as it can offer.
 */
type Controller = Partial<Omit<NativeHost, 'call'>> & { [method: string]: unknown };

/** The app around the page; undefined in a browser. What the app can't do is off. */
export const nativeInPage = (): NativeHost | undefined => {
  const { ZuNativeController: app } = globalThis as { ZuNativeController?: Controller };
  if (!app) return undefined;
  // Always called on the app's own object, as Android wants it. Nothing that an app leaves out has to be null.
  const readFile = (path: string): string | null => app.readFile?.(path) ?? null;
  return {
    call(_class, method, text) {
      // iOS classes write it with a colon, which no page can
      const name = method.replace(/:$/, '');
      if (typeof app[name] !== 'function') throw new Error(`the app has no ${name}`);
      return app[name](text);
    },
    readFile,
    fileExists: (path) => app.fileExists?.(path) ?? readFile(path) !== null,
    writeFile: (path, text) => app.writeFile?.(path, text) ?? false,
    exit: app.exit && (() => app.exit!()),
    patches: app.patches,
  };
};
