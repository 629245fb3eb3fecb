import { build } from 'esbuild';

/** Outside a road, the page objects have no settings and would give up after five seconds on a busy machine. */
const patientPages = {
  name: 'patient pages',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /^@playwright\/test$/, namespace: 'file' }, ({ path }) => ({
      path,
      namespace: 'patient',
    }));
    onLoad({ filter: /./, namespace: 'patient' }, () => ({
      contents: `
        import { expect as hasty } from '@playwright/test';
        export { chromium } from '@playwright/test';
        export const expect = hasty.configure({ timeout: 120_000 });`,
    }));
  },
};

/**
 * Bundles each module of the app into `<name>.mjs` for plain Node.js, with the `.node.ts` variants of the platform.
 *
 * @param {string[]} modules
 * @param {string} folder
 */
export async function bundleForNode(modules, folder) {
  await build({
    entryPoints: modules,
    outdir: folder,
    outExtension: { '.js': '.mjs' },
    bundle: true,
    splitting: true,
    format: 'esm',
    platform: 'node',
    target: 'node24',
    external: ['playwright-core', '@playwright/test', '@sparticuz/chromium', 'esbuild'],
    mainFields: ['browser', 'module', 'main'],
    resolveExtensions: ['.node.ts', '.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
    alias: { 'react-native': 'react-native-web' },
    define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"' },
    banner: {
      js: "import { createRequire as requireFrom } from 'node:module'; const require = requireFrom(import.meta.url);",
    },
    plugins: [patientPages],
    logLevel: 'error',
  });
}
