import { expoQuietly, run } from './run.mjs';

/** Builds the bundles of these platforms. The code stays readable text, so that a simulated phone can run it. */
export function exportBundles(folder, platforms) {
  const args = [...platforms.flatMap((platform) => ['--platform', platform]), '--no-bytecode', '--no-minify'];
  return run('expo', ['export', ...args, '--output-dir', folder], { env: expoQuietly });
}
