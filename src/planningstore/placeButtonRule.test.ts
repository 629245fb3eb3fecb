import { describe, expect, it } from 'vitest';
import { resetStore } from '@/core/store/testing/resetStore';
import type { PlanningState } from '@/planning/state/PlanningState';
import { getPlaceButtonInput, getPlacesButtonParameters } from './placeButtonRule';
import { isStatusUpdateNeeded } from './planningStatusPredicates';

const [free, fixed] = [0, 1];
const placesOf = (ParentId: number | undefined, ...ids: number[]) =>
  ids.map((PlanningId) => ({ PlanningId, ParentId, PlannedActionId: 9, Jobs: [], Products: [] }));
const ofTrip = placesOf(1, 11, 12, 13);
const freePlaces = placesOf(undefined, 71, 72);
const planningData = { trips: [{ PlanningId: 1, Places: ofTrip }], places: freePlaces };

const running = { tripId: { inProgress: 1, completed: [] } };
const at = (inProgress: number | '', ...completed: number[]) => ({
  ...running,
  placesOfTripsId: { inProgress, completed },
});
const atFree = (inProgress: number | '', ...completed: number[]) => ({
  placeId: { inProgress, completed, indexToShift: 0 },
});

/** The buttons of the trip's three places and of the two free ones. "-" marks a locked start, "*" a chip. */
function buttons(order: number, planning: Partial<PlanningState>, isWorkflowOpen = false): string {
  const state = resetStore({ planning: { planningData, ...planning } }).getState();
  return [...ofTrip, ...freePlaces]
    .map((place) => {
      const qpActivity = {
        loadingState: isWorkflowOpen ? 'qpReady' : 'qpFinished',
        currentAction: { id: 9 },
      };
      const input = { ...getPlaceButtonInput(state, place), securePlanningOrder: order, qpActivity };
      const { kind, disabled, placeChipState } = getPlacesButtonParameters(input);
      const name = { placeStart: disabled ? '-' : 'start', workflow: 'workflow', completed: 'done' }[kind];
      return name + (placeChipState ? '*' : '');
    })
    .join(' ');
}

describe('the button of a place', () => {
  it.each<[string, number, Partial<PlanningState>, string]>([
    ['before the trip, in fixed order', fixed, {}, '- - - start -'],
    ['before the trip, in free order', free, {}, '- - - start start'],
    ['in a trip, in fixed order', fixed, running, 'start - - - -'],
    ['in a trip, in free order', free, running, 'start start start - -'],
    ['after the first place', fixed, at('', 11), 'done* start - - -'],
    ['after a place that the office has put a new one before', fixed, at('', 12), 'start done* - - -'],
    ['after a place that was withdrawn', fixed, at('', 99), 'start - - - -'],
    ['while its workflow runs', free, { ...at(12), isLogin: false }, '- workflow* - - -'],
    [
      'while its workflow runs, beside a begun free place',
      free,
      { ...at(12), ...atFree(71), isLogin: false, selectedPlanItem: { PlanningId: 12 } },
      '- workflow* - - -',
    ],
    [
      'while it is being started',
      fixed,
      { ...running, isActivityProgress: true, selectedPlanItem: { PlanningId: 11 } },
      'workflow* - - - -',
    ],
    [
      'after a workflow that has not finished it',
      free,
      { ...at(12), isConfirmQPClicked: true },
      '- start* - - -',
    ],
    ['after a workflow that was dismissed', free, at(12), '- start - - -'],
    ['of a finished trip', fixed, { tripId: { completed: [1] } }, 'done* done* done* start -'],
    ['after the first free place', fixed, atFree('', 71), '- - - done* start'],
    [
      'at the beginning of a trip beside a begun free place',
      free,
      { ...running, ...atFree(71) },
      'start start start start -',
    ],
    ['later in that trip', free, { ...at('', 11), ...atFree(71) }, 'done* - - start -'],
  ])('%s', (_, order, planning, expected) => {
    expect(buttons(order, planning)).toBe(expected);
  });

  it('starts nothing while a workflow without a place is open, also one of the same activity', () => {
    expect(buttons(free, running, true)).toBe('- - - - -');
    // Also not the place that he has begun before.
    expect(buttons(free, at(12), true)).toBe('- - - - -');
  });
});

it.each([
  ['0', 4, true],
  [0, 2, true],
  [1, 4, true],
  [4, 6, true],
  [4, 1, false],
  [2, 4, false],
  [6, 4, false],
  [undefined, 4, false],
  [undefined, 9, true],
])('a status goes from %s to %i: %s', (from, to, isMade) => {
  expect(isStatusUpdateNeeded(from, to)).toBe(isMade);
});
