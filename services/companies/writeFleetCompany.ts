import { EMPTY_WORKFLOW_ID } from '@/planning/schedule/data/scheduleConstants';
import {
  namesWorkflow,
  type ScheduleAction,
  type ScheduleLeg,
  type ScheduleOrder,
} from '@/planning/schedule/data/scheduleRecords';
import type { Dice } from '~/e2e/roughday/Dice';
import type { SampleWorkflow } from '../instructionsets/workflows';
import type { OfficeHabits } from '../schedule/Schedule';
import { writeFleetWorkflows } from './writeFleetWorkflows';

export interface FleetCompany {
  workflows: readonly SampleWorkflow[];
  legs: ScheduleLeg[];
  office: OfficeHabits;
  /** Adds an activity. The name begins with the trip and the place to which it belongs. */
  planWork(name: string): ScheduleAction;
  /** The generated parts of the company, for the message of a failed test. */
  story: readonly string[];
}

export const fleetDriverId = '2001';

export const dayOfTrip = (index: number) => new Date(Date.UTC(2030, 0, 1 + index)).toISOString();

/** A random company of the fleet platform, with its workflows and planned trips. */
export function writeFleetCompany(dice: Dice): FleetCompany {
  const story: string[] = [];
  const workflows = writeFleetWorkflows(dice, story);
  const trips = new TripWriter(
    dice,
    workflows.map(({ id }) => id),
  );
  // Few companies plan more than a page of trips.
  const count = dice.between(1, dice.pick([4, 4, 20]));
  const legs = Array.from({ length: count }, (_, index) => trips.leg(index));
  if (dice.between(0, 3) === 0) begin(legs[0]!, dice);
  const office = chooseHabits(dice);
  story.push(`The office: ${JSON.stringify(office)}`, ...legs.map(legInWords));
  return { workflows, legs, office, planWork: (name) => trips.work(name), story };
}

/**
 * Generates trips. The names show where everything belongs: "i-010" is the first activity at the second stop of "l-0".
 * The number of the trip has one character.
 */
class TripWriter {
  private tripId = '';

  constructor(
    private readonly dice: Dice,
    private readonly workflowIds: readonly string[],
  ) {}

  leg(index: number): ScheduleLeg {
    const { dice } = this;
    const sign = index.toString(36);
    // Some trips have several legs, which are worked one after the other.
    if (index === 0 || dice.between(0, 3) > 0) this.tripId = `t-${sign}`;
    return {
      id: `l-${sign}`,
      tripId: this.tripId,
      name: `Leg ${sign}`,
      status: 'created',
      // Some legs wait until the office releases them.
      canExecute: dice.between(0, 4) > 0,
      firstExecutionTime: dayOfTrip(index),
      assetId: this.maybe(dice.pick(['truck-12', 'truck-12', 'truck-13'])),
      driverId: this.maybe(fleetDriverId),
      comment: this.maybe('Mind the bridge'),
      missions: Array.from({ length: dice.between(1, 3) }, (_, stop) => ({
        id: `m-${sign}${stop}`,
        name: this.maybe(`Stop ${stop}`),
        status: 'created' as const,
        executionTime: this.maybe(dayOfTrip(index)),
        comment: this.maybe('Gate 4'),
        place: this.maybe({ address: this.maybe({ addressLine: 'Kade 1', latitude: 52, longitude: 4 }) }),
        // At some stops the driver only parks.
        actions:
          stop > 0 && dice.between(0, 3) === 0
            ? this.maybe([])
            : Array.from({ length: dice.between(1, 2) }, (_work, work) => this.work(`${sign}${stop}${work}`)),
      })),
    };
  }

  work(place: string): ScheduleAction {
    const { dice } = this;
    return {
      id: `a-${place}`,
      instanceId: `i-${place}`,
      activityName: this.maybe(`Work ${place}`),
      actionType: dice.pick(['loading', 'unloading', 'coupling', 'disconnect']),
      status: 'created',
      workflowId: dice.pick([...this.workflowIds, this.maybe(EMPTY_WORKFLOW_ID)]),
      comment: this.maybe('Ring twice'),
      orders: this.maybe([this.order(place)]),
    };
  }

  private order(place: string): ScheduleOrder {
    const carrier = { id: `c-${place}`, name: 'Pallet', comment: this.maybe('Do not stack') };
    return { id: `o-${place}`, name: this.maybe(`Order ${place}`), loadCarriers: this.maybe([carrier]) };
  }

  /** Backends differ in how they leave out a value. */
  private maybe<Value>(value: Value): Value | undefined {
    return this.dice.pick([value, value, undefined, null as Value]);
  }
}

function chooseHabits(dice: Dice): OfficeHabits {
  const isTrue = () => dice.between(0, 2) === 0;
  const listsFinished = isTrue();
  return {
    isByTimeAlone: isTrue(),
    listsFinished,
    removesEnded: !listsFinished && isTrue(),
    sendsIdsAs: dice.pick([undefined, 'numbers', 'texts']),
    nextOffset: dice.pick([undefined, undefined, 'missing', null]),
  };
}

/** Starts the leg as if the driver had worked on it on another phone, up to some point at its first stop. */
function begin(leg: ScheduleLeg, dice: Dice): void {
  const mission = leg.missions![0]!;
  const [action] = mission.actions as [ScheduleAction];
  Object.assign(leg, { status: 'pending', assetId: 'truck-12', canExecute: true });
  if (dice.between(0, 2) === 0) return;
  mission.status = 'pending';
  action.status = 'pending';
  if (namesWorkflow(action.workflowId) && dice.between(0, 1)) action.workflowSessionId = action.id;
}

const legInWords = ({ id, tripId, status, assetId, missions }: ScheduleLeg) =>
  `${id} of ${tripId}, ${status}, for ${assetId}: ${(missions ?? [])
    .map(({ actions }) =>
      (actions ?? []).map(({ id: name, workflowId }) => `${name} ${workflowId}`).join(', '),
    )
    .join(' | ')}`;
