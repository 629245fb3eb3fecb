/*
 * Keeps the kit independent by resolving its relative and @/ imports and rejecting those that lead
 * outside its folder.
 */
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';
import { expect, it } from 'vitest';

const kit = import.meta.dirname;

it('imports nothing of the app', () => {
  const imported = globSync(join(kit, '**/*.{ts,tsx}')).flatMap((file) =>
    Array.from(
      readFileSync(file, 'utf8').matchAll(/(?:from |import[ (])'((?:\.|@\/)[^']*)'/g),
      ([, path = '']) => (path.startsWith('@/') ? path : join(dirname(file), path)),
    ),
  );
  expect(imported).toContain(join(kit, 'basics', 'Button'));
  // The added separator keeps a sibling folder whose name merely begins like the kit's from
  // passing.
  expect(imported.filter((path) => !(path + sep).startsWith(kit + sep))).toEqual([]);
});
