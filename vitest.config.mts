import { existsSync } from 'node:fs';
import { createRequire } from 'node:module';
import { defineConfig, type Plugin } from 'vitest/config';

const require = createRequire(import.meta.url);

/** Some packages import `X.js` explicitly. For a browser that is replaced by `X.web.js` if it exists. */
const browserVariants: Plugin = {
  name: 'browser-variants',
  enforce: 'pre',
  async resolveId(source, importer, options) {
    if (!importer?.includes('node_modules') || !source.startsWith('.')) return null;
    const found = await this.resolve(source, importer, { ...options, skipSelf: true });
    if (!found) return null;
    const variant = found.id.replace(/(\.web)?\.(js|ts|tsx)$/, '.web.$2');
    return variant !== found.id && existsSync(variant) ? variant : found;
  },
};

const shared = {
  plugins: [browserVariants],
  define: { __DEV__: 'true' },
  resolve: {
    alias: [
      { find: /^@\//, replacement: `${import.meta.dirname}/src/` },
      { find: /^~\//, replacement: `${import.meta.dirname}/` },
      {
        find: '@react-native/assets-registry/registry',
        replacement: require.resolve('react-native-web/dist/modules/AssetRegistry'),
      },
      { find: /^react-native$/, replacement: 'react-native-web' },
    ],
    extensions: ['.node.ts', '.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
    mainFields: ['browser', 'module', 'main'],
  },
};

const tests = {
  globals: false,
  restoreMocks: true,
  setupFiles: ['scripts/patientTests.ts', 'src/core/testing/playDuties.ts'],
  // Only a safety net: tests wait for conditions, which takes longer on a busy machine.
  testTimeout: 600_000,
  hookTimeout: 120_000,
  expect: { poll: { timeout: 30_000 } },
  server: { deps: { inline: true as const } },
  env: { TZ: 'Europe/Amsterdam' },
};

/** Replaces modules of the kit by those for phones. */
const playedPhones = 'component-kit/**/layersOnPhones.test.tsx';

/** Logic is tested in plain Node.js (`x.test.ts`), components in a simulated page (`x.test.tsx`). */
export default defineConfig({
  test: {
    // When a test restarts the app, `moment` warns that its languages are defined again.
    onConsoleLog: (text) => !text.includes('use moment.updateLocale'),
    projects: [
      {
        ...shared,
        test: {
          ...tests,
          name: 'logic',
          environment: 'node',
          include: ['{src,component-kit,questionpath,services,scripts}/**/*.test.ts'],
        },
      },
      {
        ...shared,
        test: {
          ...tests,
          name: 'components',
          environment: 'happy-dom',
          include: ['src/**/*.test.tsx', playedPhones],
        },
      },
      {
        ...shared,
        test: {
          ...tests,
          name: 'component kit',
          environment: 'happy-dom',
          include: ['component-kit/**/*.test.tsx'],
          exclude: [playedPhones],
          // The kit keeps no state between its tests. Loading it for each file would take five times as long.
          isolate: false,
        },
      },
    ],
  },
});
