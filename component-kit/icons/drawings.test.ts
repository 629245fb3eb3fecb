/*
 * Scans the source files for quoted names that end in Regular or Filled, and checks that each has
 * a drawing.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import fluentIcons from './fluentIcons.json';
import { kitGlyphs } from './kitGlyphs';

/**
 * These folders are relative, so the tests must run from the project root.
 */
const sources = ['component-kit', 'src'].flatMap((folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !file.includes('node_modules'))
    .map((file) => `${folder}/${file}`),
);

it('has a drawing for every icon name in the code (else: node scripts/icons.mjs)', () => {
  const names = sources.flatMap((file) =>
    [...readFileSync(file, 'utf8').matchAll(/['"]([A-Z]\w+(?:Regular|Filled))['"]/g)].map(([, name]) => name),
  );
  // Guards against a scan that finds nothing and would pass.
  expect(names.length).toBeGreaterThan(100);
  expect(names.filter((name) => !(name! in fluentIcons) && !(name! in kitGlyphs))).toEqual([]);
});
