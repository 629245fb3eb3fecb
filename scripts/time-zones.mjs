// Copies the years that the app needs from the published time zones into a file of the component kit. Run it after an
// update of `moment-timezone`: `node scripts/time-zones.mjs`.
import { readFileSync, writeFileSync } from 'node:fs';
import moment from 'moment-timezone/moment-timezone-utils.js';

/** The back office counts the time from 2000. */
const firstYear = 2000;
const lastYear = 2037;

const { tz } = moment;
const published = JSON.parse(readFileSync('node_modules/moment-timezone/data/packed/latest.json', 'utf8'));
const { version } = published;
const packed = published.zones.map((line) =>
  tz.pack({ ...tz.filterYears(tz.unpack(line), firstYear, lastYear + 1), population: 0 }),
);

// Zones that only differ in earlier years share a line. So do the other names of a zone.
const namesByRules = Map.groupBy(packed, (line) => line.slice(line.indexOf('|')));
const lines = [...namesByRules].map(([rules, sharing]) => {
  const names = sharing.map((line) => line.split('|')[0]);
  const otherNames = published.links
    .map((link) => link.split('|'))
    .flatMap(([name, otherName]) => (names.includes(name) ? otherName : []));
  return [...names, ...otherNames].join(' ') + rules;
});
writeFileSync(
  'component-kit/utils/timeZones.json',
  `${JSON.stringify({ version, lastYear, lines }, null, 2)}\n`,
);
