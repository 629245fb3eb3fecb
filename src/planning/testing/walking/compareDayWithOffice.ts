import { expect } from 'vitest';
import type { PlanningTree } from '@/planning/data/PlanningTree';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { isOver } from '@/planningstore/planningStatusPredicates';
import type { ArrivedRequest } from '~/services/TestSwitches';
import { type Desk, noParent } from './Desk';

/** A press of the driver that gives a trip or a place a new status. */
export interface Press {
  id: number;
  status: PlanningStatus;
  /** Milliseconds since 1970. Present only for the start of work at a place. */
  from?: number;
  until?: number;
}

interface StatusReport {
  statuses: { planningId: number; status: number }[];
}
interface Consultation {
  planningId: number;
  createTimeStamp?: string;
}

export const statusPath = '/v1/api/planning/updatePlanning';
const consultationPath = '/v1/api/planning/consultation';

const isOpen = ({ Status }: { Status?: unknown }) => !isOver(Number(Status));
const describe = ({ PlanningId, Status }: { PlanningId: number; Status?: unknown }) =>
  `${PlanningId}:${Number(Status)}`;

/**
 * Checks that the phone shows the office's planning, and that the office has heard of each press once, in order and
 * with its time.
 */
export function compareDayWithOffice(
  { plan }: Desk,
  { trips, places }: Required<PlanningTree>,
  arrived: readonly ArrivedRequest[],
  diary: readonly Press[],
): void {
  const ofTrips = plan.Trips.filter(isOpen).flatMap((trip) =>
    plan.Places.filter(
      ({ ParentId, Status }) => ParentId === trip.PlanningId && Status !== PlanningStatus.Canceled,
    ),
  );
  const free = plan.Places.filter((place) => place.ParentId === noParent && isOpen(place));
  const planned = [...plan.Trips.filter(isOpen), ...ofTrips, ...free];
  const openTrips = trips.filter(isOpen);
  const shown = [...openTrips, ...openTrips.flatMap(({ Places }) => Places), ...places.filter(isOpen)];

  const taken = <Body>(path: string): Body[] => {
    const texts = arrived
      .filter(({ url, status = 500 }) => url === path && status < 300)
      .map(({ body }) => JSON.stringify(body));
    // A report comes again if its answer was lost.
    return [...new Set(texts)].map((text) => JSON.parse(text));
  };
  // The office need not hear of the end of work that it has withdrawn.
  const withdrawn = new Set(
    [...plan.Trips, ...plan.Places]
      .filter(({ Status }) => Status === PlanningStatus.Canceled)
      .map(({ PlanningId }) => PlanningId),
  );
  const reports = taken<StatusReport>(statusPath).flatMap(({ statuses }) => statuses);
  const inTurns = (steps: readonly { id: number; status: number }[]) =>
    steps
      .filter(({ id }) => !withdrawn.has(id))
      .toSorted((one, other) => one.id - other.id)
      .map(({ id, status }) => `${id}:${status}`);
  expect(inTurns(reports.map(({ planningId: id, status }) => ({ id, status }))), 'his reports').toEqual(
    inTurns(diary),
  );
  expect(shown.map(describe).sort(), 'the planning of the phone').toEqual(planned.map(describe).sort());

  const starts = taken<Consultation>(consultationPath);
  for (const { id, from, until } of diary) {
    if (!from || !until) continue;
    const times = starts
      .filter(({ planningId }) => planningId === id)
      .map((one) => one.createTimeStamp ?? '');
    const ofPress = times.filter((time) => Date.parse(time) >= from && Date.parse(time) <= until);
    expect(ofPress, `the time at which he began at ${id}`).toHaveLength(1);
  }
}
