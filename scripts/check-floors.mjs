// Checks the direction of the imports in `src/`: each floor may only import from those below it.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, relative, sep } from 'node:path';

/** The floors from bottom to top. */
const floors = [
  'translations',
  'platform',
  'core',
  'signin',
  'vehiclelink',
  'instructionset',
  'planningstore',
  'questionpath',
  'activities',
  'planning',
  'messaging',
  'chat',
  'servicetimes',
  'settings',
  'navigation',
];

const imports = /(?:^(?:import|export) (type )?(?:[^;'=]*? from )?|\bimport\()'([^']+)'/gm;
const isTest = (file) => /\.test\.tsx?$|\/testing\//.test(file);
const floorOf = (file) => floors.indexOf(file.split('/')[1]);

const faults = globSync('src/**/*.{ts,tsx}')
  .map((file) => file.replaceAll(sep, '/'))
  .flatMap((file) =>
    floorOf(file) < 0
      ? [`${file}: its folder is no floor`]
      : [...readFileSync(file, 'utf8').matchAll(imports)].flatMap(([, isType, name]) => {
          const fault = faultOf(file, name, !!isType);
          return fault ? [`${file}: '${name}' ${fault}`] : [];
        }),
  );

for (const fault of faults) console.error(fault);
process.exitCode = faults.length > 0 ? 1 : 0;

function faultOf(file, name, isType) {
  const isRelative = name.startsWith('.');
  if (name.startsWith('~/') && !isTest(file) && !file.startsWith('src/navigation/debug/'))
    return 'lies beside the app: only tests and the debug page may import it';
  if (name.startsWith('../../')) return "climbs two folders: write it with '@/', or from the root with '~/'";
  if (!isRelative && !name.startsWith('@/')) return undefined;
  const path = isRelative ? join(dirname(file), name) : join('src', name.slice(2));
  const target = relative('.', path).replaceAll(sep, '/');
  if (!target.startsWith('src/') || floorOf(target) === floorOf(file)) return undefined;
  if (isRelative) return "leaves its feature: write it with '@/'";
  if (floorOf(target) < floorOf(file) || isType || isTest(file)) return undefined;
  // The store contains the slices of all features.
  if (file.startsWith('src/core/store/') || holdsPlainCreators(target)) return undefined;
  return 'lies on a higher floor: move it down, or ask for it in core/duties.ts';
}

/** Whether the module has only the types and creators of a slice's actions, which may be imported everywhere. */
function holdsPlainCreators(target) {
  const file = `${target}.ts`;
  if (!/\/state\/\w+Actions?(V2)?\.ts$/.test(file) || !existsSync(file)) return false;
  return !/\bAppThunk\b|\bdispatch\b/.test(readFileSync(file, 'utf8'));
}
