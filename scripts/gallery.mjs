// Shows every component of the kit in the browser: `npm run gallery`, then an address such as `/?lang=de#buttons`.
// After a change of a file, reload the page.
import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { context } from 'esbuild';

const port = Number(process.env.CORVANTA_GALLERY_PORT ?? 8070);
const folder = 'node_modules/.gallery';

mkdirSync(folder, { recursive: true });
writeFileSync(
  `${folder}/index.html`,
  `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>Component kit</title>
<style>html, body, #root { height: 100%; margin: 0 } #root { display: flex }</style>
<div id="root"></div>
<script type="module" src="/main.js"></script>
`,
);

/** Some packages import `X.js` explicitly. For a browser that is replaced by `X.web.js` if it exists. */
const browserVariants = {
  name: 'browser-variants',
  setup(build) {
    build.onResolve({ filter: /^\..*\.js$/ }, ({ path, resolveDir }) => {
      const variant = join(resolveDir, path.replace(/\.js$/, '.web.js'));
      return existsSync(variant) ? { path: variant } : undefined;
    });
  },
};

/** Replaces modules that need the app's own bundler, like the swipe row with its Babel plugin, or no browser at all. */
const standIns = {
  name: 'stand-ins',
  setup(build) {
    build.onLoad({ filter: /ReplySwipeRow\.tsx$/ }, () => ({
      contents: 'export const ReplySwipeRow = ({ children }) => children;',
    }));
    build.onLoad({ filter: /NativeSvgSoundModule\.js$/ }, () => ({ contents: 'export default undefined;' }));
  },
};

const bundler = await context({
  entryPoints: ['component-kit/gallery/main.tsx'],
  outdir: folder,
  bundle: true,
  splitting: true,
  format: 'esm',
  jsx: 'automatic',
  target: 'es2022',
  sourcemap: true,
  mainFields: ['browser', 'module', 'main'],
  resolveExtensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
  alias: {
    'react-native': 'react-native-web',
    '@react-native/assets-registry/registry': 'react-native-web/dist/modules/AssetRegistry',
  },
  loader: { '.ttf': 'file' },
  define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"', global: 'globalThis' },
  plugins: [browserVariants, standIns],
  logLevel: 'warning',
});

const server = await bundler.serve({ port, servedir: folder });
console.log(`The gallery is served at http://localhost:${server.port}`);
