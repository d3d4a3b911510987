// Builds the program once more, for browsers that can't read the first build. The page loads the one that fits.
import path from 'node:path';
import { build } from 'vite';

/** With an older one there is no WebGL 2, and nothing to be seen. */
export const OLDEST = ['chrome80', 'safari15'];

/** In index.html. */
const PLACE = '<!-- Here the page asks for the build. -->';
/** What the first build has put into the page to load it. */
const TAGS = /\s*<(?:script type="module"|link rel="modulepreload") [^>]*>(?:<\/script>)?/g;
/** While the page is being read, so they work as if they had stood there. */
const write = (tags) => `document.write('${tags.replaceAll('</', '<\\/')}')`;

/** A library has none. */
export const hasPage = ({ build: { lib } = {} }, { command }) => command === 'build' && !lib;

/** The other build takes the first script and these plugins; the rest of its options are those of the first one. */
export function older(entry, plugins) {
  let files;

  /** What is missing runs before the first script. */
  const supplies = {
    name: 'supplies',
    transform: (code, id) => id.endsWith(`/${entry}`) && `import '/src/older.ts';${code}`,
  };

  async function start({ root, base, mode, build: { rolldownOptions, chunkSizeWarningLimit } }) {
    const name = 'assets/older/[name]-[hash].js';
    const { output } = await build({
      configFile: false,
      root,
      base,
      mode,
      logLevel: 'warn',
      plugins: [...plugins, supplies],
      build: {
        target: OLDEST,
        write: false,
        copyPublicDir: false,
        chunkSizeWarningLimit,
        rolldownOptions: {
          ...rolldownOptions,
          input: path.join(root, entry),
          // the page names only the first script
          output: {
            ...rolldownOptions.output,
            codeSplitting: true,
            entryFileNames: name,
            chunkFileNames: name,
          },
        },
      },
    });
    return output;
  }

  return {
    name: 'older',
    apply: hasPage,
    configResolved(config) {
      files = start(config);
      // whoever waits for it hears of its faults there
      files.catch(() => {});
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html) {
        const first = html.match(TAGS).map((tag) => tag.trim());
        const { fileName } = (await files).find(({ isEntry }) => isEntry);
        const other = `<script type="module" crossorigin src="./${fileName}"></script>`;
        const choice = `<script>
      if (build === 'newer') ${write(first.join(''))};
      if (build === 'older') ${write(other)};
    </script>`;
        return html.replace(TAGS, '').replace(PLACE, choice);
      },
    },
    async generateBundle() {
      for (const { fileName, code, source } of await files)
        this.emitFile({ type: 'asset', fileName, source: code ?? source });
    },
  };
}
