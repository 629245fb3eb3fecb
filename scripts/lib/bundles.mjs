import { expoQuietly, run } from './run.mjs';

/** Builds what those platforms would load. It stays readable text, which a played phone can run. */
export function exportBundles(folder, platforms) {
  const args = [...platforms.flatMap((platform) => ['--platform', platform]), '--no-bytecode', '--no-minify'];
  return run('expo', ['export', ...args, '--output-dir', folder], { env: expoQuietly });
}
