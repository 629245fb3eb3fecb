// Copies the drawings that the app uses from the published icon set into a file of the component kit. Run it after
// adding a name: `node scripts/icons.mjs`. Drawings that the set does not have are in `kitGlyphs.ts`.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

const icons = 'component-kit/icons';
const set = 'node_modules/@fluentui/svg-icons/icons';

/** Used by their own names, and not through the icon map. */
const direct = [
  'ArrowClockwiseRegular',
  'ArrowTrendingRegular',
  'CalendarClockRegular',
  'DismissCircleRegular',
  'EyeOffRegular',
  'LeafTwoRegular',
  'LockClosedRegular',
  'StopRegular',
  'SubtractRegular',
];

const named = ['iconMap.ts', 'glyphLetters.ts'].flatMap((file) =>
  [...readFileSync(`${icons}/${file}`, 'utf8').matchAll(/'(\w+(?:Regular|Filled))'/g)].map(
    ([, name]) => name,
  ),
);

/** The file of "Speaker0Regular" is "speaker_0_24_regular.svg". */
function findDrawing(name) {
  const [, words, look] = name.match(/^(\w+)(Regular|Filled)$/);
  const file = words.replace(/(?<=[a-z])(?=[A-Z0-9])|(?<=[0-9])(?=[A-Z])/g, '_').toLowerCase();
  for (const size of [24, 20]) {
    const path = `${set}/${file}_${size}_${look.toLowerCase()}.svg`;
    if (existsSync(path)) return { size, path: readFileSync(path, 'utf8').match(/<path d="([^"]+)"/)[1] };
  }
}

const drawings = {};
for (const name of [...new Set([...direct, ...named])].sort()) {
  const drawing = findDrawing(name);
  if (drawing) drawings[name] = drawing;
}
writeFileSync(`${icons}/fluentIcons.json`, `${JSON.stringify(drawings, null, 2)}\n`);
console.log(`${Object.keys(drawings).length} drawings`);
