/*
 * Checks the zones that `getMoment` provides against the packed data published with
 * `moment-timezone`. `differences` returns a text for each mismatch, so a failing test names the
 * zone and the instant.
 */
import published from 'moment-timezone/data/packed/latest.json';
import { expect, it } from 'vitest';
import { getMoment } from './getMoment';
import { moment } from './moment';

/**
 * In an unpacked zone the lists run in parallel: `offsets[i]` and `abbrs[i]` hold until just
 * before `untils[i]`.
 */
const zones = published.zones.map((line) => moment.tz.unpack(line));
const otherNames = published.links.map((link) => link.split('|'));
/** Zones whose clocks follow Ramadan, which cannot be derived from earlier years. */
const lunar = ['Africa/Casablanca', 'Africa/El_Aaiun', 'Asia/Gaza', 'Asia/Hebron'];

/**
 * The times at which the app's zones differ from the published ones. Compares the first and last instant, and both
 * sides of each change of the clocks.
 */
function differences(firstYear: number, lastYear: number, isMeant: (name: string) => boolean): string[] {
  const [begin, end] = [Date.UTC(firstYear, 0), Date.UTC(lastYear + 1, 0) - 1];
  return zones
    .filter(({ name }) => isMeant(name))
    .flatMap(({ name, untils, offsets, abbrs }) => {
      const changes = untils.filter((until) => until > begin && until < end);
      // `until` is the first instant of a new period, so `until - 1` is the last one of the old.
      const instants = [begin, end, ...changes.flatMap((until) => [until - 1, until])];
      return instants.flatMap((instant) => {
        // The period of an instant is the first that ends after it. Published offsets count
        // minutes west of UTC and `utcOffset()` minutes east, hence the minus sign below. A
        // missing offset becomes `NaN`, which equals nothing and is reported.
        const period = untils.findIndex((until) => until > instant);
        const seen = getMoment(instant, name);
        const isSame =
          seen.utcOffset() === -(offsets[period] ?? Number.NaN) && seen.zoneAbbr() === abbrs[period];
        return isSame ? [] : `${name} ${new Date(instant).toISOString()}`;
      });
    });
}

it('has the published rules of every zone from 2000 on (else run scripts/time-zones.mjs)', () => {
  expect(differences(2000, 2037, () => true)).toEqual([]);
});

it('goes on changing the clocks after the last year of its table', () => {
  expect(differences(2038, 2110, (name) => !lunar.includes(name))).toEqual([]);
  // At noon UTC the clocks are already back at +01:00, but that day began at +02:00, so `startOf`
  // has to look up the offset again.
  const afterLongNight = getMoment(Date.UTC(2061, 9, 30, 12), 'Europe/Brussels');
  expect(afterLongNight.startOf('day').format()).toBe('2061-10-30T00:00:00+02:00');
});

it('knows the other names of a zone, however they are written', () => {
  const textIn = (name = '') => getMoment(Date.UTC(2026, 6), name).format('Z z');
  // Upper case shows that the lookup ignores case. Offset and abbreviation are compared together.
  expect(otherNames.filter(([name, other]) => textIn(name) !== textIn(other?.toUpperCase()))).toEqual([]);
});
