/*
 * Turns a table of trips, stops and work into legs with missions and actions. Small builders make
 * the orders and the pieces of work, `plans` arranges them into stops, and `demoLegs` adds ids,
 * times and statuses for one driver. Ids come from positions in the table and are therefore equal
 * for all drivers, while times count from the moment of the call. Legs, missions and actions are
 * new objects on each call, but the order records inside them are shared.
 */
import { EMPTY_WORKFLOW_ID } from '@/planning/schedule/data/scheduleConstants';
import type { ScheduleAction, ScheduleLeg, ScheduleOrder } from '@/planning/schedule/data/scheduleRecords';
import { workflowIds } from '../instructionsets/workflows';

/**
 * Leaves out the fields that `demoLegs` fills in. It spreads the work after its own values, so a
 * status given here would replace `created`; the type rules that out.
 */
type Work = Omit<ScheduleAction, 'id' | 'instanceId' | 'status'>;
type Stop = [place: keyof typeof places, hour: number, work: Work[], comment?: string];

/**
 * `demoLegs` takes each row apart by position: company, address line, postal code, city, latitude,
 * longitude. `as const` keeps the rows as tuples, so that the coordinates are typed as numbers and
 * not as text or number.
 */
const places = {
  utrecht: ['Corvanta depot Utrecht', 'Atoomweg 50', '3542 AB', 'Utrecht', 52.1115, 5.0612],
  rotterdam: ['Maasvers cold store', 'Albert Plesmanweg 41', '3088 GB', 'Rotterdam', 51.8809, 4.4266],
  antwerp: ['Schelde Foods', 'Scheldelaan 60', '2030', 'Antwerp', 51.2742, 4.3478],
  ghent: ['Leie Markets', 'Skaldenstraat 56', '9042', 'Ghent', 51.1024, 3.7612],
  venlo: ['Fresh Park Venlo', 'Venrayseweg 102', '5928 RH', 'Venlo', 51.3958, 6.1312],
  duisburg: ['Rheinkai terminal', 'Rotterdamer Straße 70', '47229', 'Duisburg', 51.3926, 6.7291],
  basel: ['Customs Basel-Weil', 'Grenzstrasse 149', '4057', 'Basel', 47.5868, 7.6021],
} as const;

/**
 * All ids derive from the number: 48211 gives `order-48211`, `TMS-48211` and the carriers
 * `carrier-48211-0` to `carrier-48211-2`. An order without carriers, such as the juice, gets an
 * empty list.
 */
const order = (
  number: number,
  name: string,
  comment: string,
  ...carriers: [string, string][]
): ScheduleOrder => ({
  id: `order-${number}`,
  externalId: `TMS-${number}`,
  name: `${number} ${name}`,
  comment,
  loadCarriers: carriers.map(([carrier, note], index) => ({
    id: `carrier-${number}-${index}`,
    name: carrier,
    comment: note,
  })),
});

const dairy = order(
  48211,
  'Dairy',
  'Keep between 2 and 4 °C. Note the temperature on the consignment note.',
  ['Euro pallet 1', 'Yoghurt, 96 trays, 610 kg. Do not stack.'],
  ['Euro pallet 2', 'Young cheese, 48 wheels, 590 kg.'],
  ['Roll container 17', 'Butter, 30 boxes. The container goes back to the depot.'],
);
const juice = order(48212, 'Fruit juice', 'Six pallets, exchanged one for one.');
const produce = order(48230, 'Tomatoes', 'Class I, 12 °C.', [
  'Block pallets 1 to 26',
  'Full load, 19,400 kg.',
]);

const load = (...orders: ScheduleOrder[]): Work => ({
  actionType: 'loading',
  workflowId: workflowIds.load,
  comment: 'Count the load and check the seal before you sign.',
  orders,
});
const unload = (...orders: ScheduleOrder[]): Work => ({
  actionType: 'unloading',
  workflowId: workflowIds.delivery,
  orders,
});
const couple: Work = {
  actionType: 'coupling',
  workflowId: EMPTY_WORKFLOW_ID,
  comment: 'Reefer OT-41-KL, bay 6.',
};
/**
 * Has no `workflowId` at all, whereas `couple` names the empty workflow, so the legs contain both
 * forms.
 */
const uncouple: Work = { actionType: 'uncoupling', comment: 'Leave the cooling unit running.' };
/**
 * This and `refuel` carry an `activityName` in place of an `actionType`.
 */
const customs: Work = { activityName: 'Customs clearance', workflowId: workflowIds.customs };
const refuel: Work = { activityName: 'Refuel', workflowId: workflowIds.refuel };

const gate =
  'Report at the gatehouse with the order numbers and wait in lane 3 until you are called. Safety shoes and a vest ' +
  'are required on the whole site. The ramps close from 12:00 to 12:30, and the last lorry is let in at 16:45.';

/** Hours from the next full hour. */
const plans: [trip: number, name: string, stops: Stop[], extra?: Partial<ScheduleLeg>][] = [
  [
    1,
    'Utrecht – Antwerp',
    [
      ['utrecht', 0, [couple, load(dairy, juice)], 'The papers lie in the dispatch office.'],
      ['antwerp', 3, [unload(dairy, juice)], gate],
    ],
    { comment: 'Chilled goods for Schelde Foods. Call dispatch if you will be more than 30 minutes late.' },
  ],
  [
    1,
    'Antwerp – Utrecht',
    [
      ['ghent', 5, [load(juice)]],
      ['utrecht', 8, [unload(juice), uncouple]],
    ],
  ],
  [
    2,
    'Venlo – Rotterdam',
    [
      ['venlo', 24, [load(produce)], gate],
      ['rotterdam', 27, [unload(produce), refuel]],
    ],
  ],
  [
    3,
    'Rotterdam – Duisburg',
    [
      ['rotterdam', 30, [couple]],
      ['duisburg', 33, [uncouple]],
    ],
    { assetId: 'a-104', asset: { licensePlate: 'GH-104' }, comment: 'Only with the low-deck tractor.' },
  ],
  [
    4,
    'Duisburg – Basel',
    [
      ['duisburg', 48, [load(produce)]],
      ['basel', 56, [customs, unload(produce)]],
    ],
  ],
  [
    5,
    'Basel – Venlo',
    [
      ['basel', 72, [customs]],
      ['venlo', 80, [uncouple, refuel]],
    ],
  ],
  [
    6,
    'Venlo – Ghent',
    [
      ['venlo', 96, [couple, load(produce)]],
      ['ghent', 100, [unload(produce)]],
    ],
  ],
  [
    7,
    'Ghent – Rotterdam',
    [
      ['ghent', 102, [load(juice)]],
      ['rotterdam', 105, [unload(juice)]],
    ],
  ],
  [
    8,
    'Rotterdam – Utrecht',
    [
      ['rotterdam', 120, [load(dairy)]],
      ['utrecht', 122, [unload(dairy), uncouple]],
    ],
  ],
];

/** A driver's week, with more legs than fit on a page. */
export function demoLegs(driverId: string): ScheduleLeg[] {
  const hour = 3_600_000;
  // Rounds up to the full hour before adding: at 09:20 UTC, `timeAt(0)` is 10:00 and `timeAt(3)`
  // is 13:00. At exactly 10:00 nothing is rounded. The default covers a leg without stops.
  const timeAt = (hours = 0) => new Date((Math.ceil(Date.now() / hour) + hours) * hour).toISOString();
  // `extra` is spread last so that it can replace the general values: `leg-1` and `leg-4` have a
  // comment of their own.
  return plans.map(([trip, name, stops, extra], index) => ({
    id: `leg-${index + 1}`,
    tripId: `trip-${trip}`,
    name,
    status: 'created',
    driverId,
    canExecute: true,
    firstExecutionTime: timeAt(stops[0]?.[1]),
    comment: 'Exchange pallets one for one, and have the consignment note signed.',
    missions: stops.map(([place, hours, work, comment], stop) => {
      const [company, addressLine, postalCode, city, latitude, longitude] = places[place];
      // Joins leg and stop, both counted from 1: the second stop of the first leg is `mission-12`,
      // and its first action `action-121`. There is no separator, so the ids are sure to be unique
      // only while each count stays below ten.
      const number = `${index + 1}${stop + 1}`;
      return {
        id: `mission-${number}`,
        name: company,
        status: 'created',
        executionTime: timeAt(hours),
        comment,
        place: { address: { addressLine, postalCode, city, latitude, longitude } },
        actions: work.map((action, step) => ({
          id: `action-${number}${step + 1}`,
          instanceId: `instance-${number}${step + 1}`,
          status: 'created',
          ...action,
        })),
      };
    }),
    ...extra,
  }));
}
