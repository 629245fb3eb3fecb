import type { PlanningInsertMessage, SentPlanningItem } from '@/planning/data/PlanningMessage';
import { actionIds } from '../instructionsets/driverDay';

/** The largest 64-bit number stands for no parent. */
const none = 2 ** 64;

const encode = (settings: object) => Buffer.from(JSON.stringify(settings)).toString('base64');

/** A line has the kind of the link twice: workflows read the third field, and the page about an item the fourth. */
const website = (name: string, address: string) => `${name};${address};0;0`;
const phone = (name: string, number: string) => `${name};${number};2;2`;

/** Seconds since the year 2000. */
function hoursFromNow(hours: number): number {
  const lastFullHour = Math.floor(Date.now() / 3_600_000) * 3600;
  return lastFullHour + hours * 3600 - Date.UTC(2000, 0) / 1000;
}

type Fields = Record<string, unknown>;

function item(
  PlanningLevelId: number,
  PlanningId: number,
  Displaytext: string,
  fields: Fields,
): SentPlanningItem {
  const plain = { Comment: '', Flags: 0, Status: 0, StatusTime: 0, PlanningConfig: '' };
  return { ...plain, PlanningLevelId, PlanningId, Displaytext, Order: PlanningId, ...fields };
}

const between = (from: number, to: number) => ({
  MinExecutionTime: hoursFromNow(from),
  MaxExecutionTime: hoursFromNow(to),
});

const trip = (id: number, name: string, fields: Fields) =>
  item(1, id, name, { ExternalId: `T-${id}`, StartActionId: 1201, EndActionId: 1202, ...fields });

const place = (id: number, name: string, [Latitude, Longitude]: [number, number], fields: Fields) =>
  item(2, id, name, { ExternalId: `P-${id}`, Latitude, Longitude, RouteId: 0, MaxDuration: 1800, ...fields });

const job = (id: number, ParentId: number, Comment: string) =>
  item(3, id, `Order ${id}`, { ParentId, Comment });

const product = (
  id: number,
  name: string,
  Comment: string,
  parent: { JobId: number } | { ParentId: number },
) => item(4, id, name, { ParentId: none, JobId: none, ShownToUser: 1, Comment, ...parent });

/** A vehicle's planning: a trip today, a trip tomorrow, and an errand without a trip. */
export function demoDay(servicesUrl: string): PlanningInsertMessage['Message'] {
  const { plannedLoading, plannedUnloading, emptyCrates } = actionIds;
  const paper = (name: string, file: string) => `${name};${servicesUrl}/documents/${file};1;1`;
  return {
    Trips: [
      trip(40, 'Ghent and Antwerp', {
        ...between(1, 7),
        Comment: 'Bakery supplies for two customers.\nKeep the load dry, and bring the empty crates back.',
        PlanningConfig: encode({
          202: [
            website('Traffic in Flanders', 'https://corvanta.test/traffic'),
            phone('Planning desk', '+3292340000'),
            paper('Trip sheet', 'Trip 40.pdf'),
          ],
        }),
      }),
      trip(41, 'Rotterdam harbour', { ...between(25, 30), Comment: 'Take your harbour pass.' }),
    ],
    Places: [
      place(50, 'Warehouse Ghent', [510_543, 37_174], {
        ParentId: 40,
        ActivityId: plannedLoading,
        ...between(1, 2),
        Comment: 'Dok-Noord 7, 9000 Gent\nReport at gate 2. Safety shoes are required.',
        PlanningConfig: encode({
          202: [
            website('House rules', 'https://corvanta.test/rules'),
            phone('Gate', '+3292345678'),
            paper('Loading list', 'loading-50.pdf'),
          ],
          thirdParty: [{ name: 'Route planner', package: 'test.route', action: 'view', extras: {} }],
        }),
      }),
      place(60, 'Market Antwerp', [512_194, 44_025], {
        ParentId: 40,
        ActivityId: plannedUnloading,
        ...between(3, 4),
        Comment: 'Oudevaartplaats 12, 2000 Antwerpen\nUse the rear entrance; the square is closed to trucks.',
      }),
      place(65, 'Bakery Mechelen', [510_259, 44_776], {
        ParentId: 40,
        ActivityId: emptyCrates,
        ...between(5, 6),
        Comment: 'Bruul 48, 2800 Mechelen\nRing twice at the side door.',
      }),
      place(80, 'Terminal Waalhaven', [518_867, 44_372], {
        ParentId: 41,
        ActivityId: plannedLoading,
        ...between(26, 28),
        Comment: 'Waalhaven Zuidzijde 21, 3089 JH Rotterdam',
      }),
      place(70, 'Canteen Aalst', [509_378, 40_409], {
        ParentId: none,
        ActivityId: emptyCrates,
        ...between(8, 10),
        Comment: 'Industrielaan 4, 9320 Aalst\nOn your way home, if there is time.',
      }),
    ],
    Jobs: [
      job(51, 50, 'For Market Antwerp, 1 pallet'),
      job(52, 50, 'For Market Antwerp, 1 roll container'),
      job(61, 60, 'Cash on delivery'),
      job(81, 80, 'Customs papers are at the desk'),
    ],
    Products: [
      product(511, 'FLOUR-25', '8 sacks of 25 kg. Keep dry', { JobId: 51 }),
      product(521, 'SUGAR-10', '8 boxes of 10 kg', { JobId: 52 }),
      product(611, 'FLOUR-25', '8 sacks of 25 kg. Keep dry', { JobId: 61 }),
      product(612, 'SUGAR-10', '8 boxes of 10 kg', { JobId: 61 }),
      product(651, 'CRATES', 'About 20, stacked by five', { ParentId: 65 }),
      product(811, 'COCOA-50', '12 sacks of 50 kg', { JobId: 81 }),
    ],
  };
}
