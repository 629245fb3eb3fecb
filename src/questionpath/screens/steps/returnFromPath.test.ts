import { PlanningContextProxy, PlanningLevelType } from 'questionpath';
import { expect, it, vi } from 'vitest';
import { PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { returnFromPath } from './returnFromPath';

const placeOf = (PlanningId: number) => ({ PlanningId, Jobs: [], Products: [] });

it.each([
  ['is put behind a new one', [7, 5, 6], PageNames.JobsForPlaces, { item: { PlanningId: 5 }, index: 1 }],
  ['is withdrawn', [6], PageNames.PlacesOfTrips, { index: 0 }],
])('the workflow of a place that %s leads back to no other place', (_, ids, page, parameters) => {
  const trip = { PlanningId: 1, Places: ids.map(placeOf) };
  setSlices(store, {
    mainNavigation: { qpOpenedFrom: PageNames.PlacesOfTrips },
    planning: {
      planningData: { trips: [trip] },
      tripId: { inProgress: 1, completed: [], tripNavigationDetails: { tripItem: trip, tripIndex: 0 } },
      placeSelectedIndex: 0,
    },
    questionPath: {
      activities: {
        ...store.getState().questionPath.activities,
        rootPlanningContext: new PlanningContextProxy(5, PlanningLevelType.Place),
      },
    },
  });
  const navigate = vi.fn();
  store.dispatch(returnFromPath({ isFocused: () => true, navigate } as unknown as PageNavigation));
  expect(navigate.mock.lastCall).toMatchObject([page, parameters, { pop: true }]);
});
