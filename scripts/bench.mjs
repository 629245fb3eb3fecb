// Measures delays that a driver would notice. Each figure is a ratio to the bare work in the same run, so that it is
// comparable on any machine, and should stay below its limit. `npm run bench queue` runs only the files with that name.
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { bundleForNode } from './lib/bundleForNode.mjs';

const wanted = process.argv.slice(2);
const files = readdirSync('scripts/bench')
  .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
  .filter((file) => wanted.length === 0 || wanted.some((name) => file.includes(name)));

const folder = mkdtempSync(resolve('node_modules', '.bench-'));
await bundleForNode(
  files.map((file) => join('scripts/bench', file)),
  folder,
);

let isOver = false;
for (const file of files) {
  const module = await import(pathToFileURL(join(folder, file.replace(/\.ts$/, '.mjs'))).href);
  for (const [name, bench] of Object.entries(module)) {
    if (!name.startsWith('bench')) continue;
    for (const { name: figure, ratio, limit } of await bench()) {
      const over = ratio > limit;
      isOver ||= over;
      console.log(
        `${ratio.toFixed(2).padStart(8)}  (limit ${limit})  ${figure}${over ? '  OVER THE LIMIT' : ''}`,
      );
    }
  }
}
rmSync(folder, { recursive: true, force: true });
process.exit(isOver ? 1 : 0);
