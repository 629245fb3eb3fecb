import { beforeEach, expect, test, vi } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { launchView } from './launchView';

let store: AppStore;
beforeEach(() => {
  store = resetStore();
});

test.each([
  [29, 'Conversations', 29],
  [44, 'ScheduleTab', 44],
  [4, 'Messaging', 13],
  [6, 'ServiceTimes', 10],
  [28, 'ActivityNavigator', 28],
  [3, 'DriverActivitiesModule', 5],
  [5, 'PlanningModule', 14],
  [2, 'Home', 1],
  [7, 'Home', 1],
])('view %i opens the page %s', (viewId, visiblePage, visiblePageId) => {
  launchView(store.dispatch, viewId);
  // The bottom bar marks the page that was opened. Only view 28 leaves the mark where it was.
  const activeModule = viewId === 28 ? 5 : visiblePageId;
  expect(store.getState().mainNavigation).toMatchObject({ visiblePage, visiblePageId, activeModule });
});

test('the instruction set opens on the overview of the activities', () => {
  launchView(store.dispatch, 3);
  expect(store.getState().activityReducer).toMatchObject({
    visiblePageId: 6,
    visiblePageName: 'DriverActivitiesOverview',
  });
});

test('a conversation opens with its partner, and messages say whether they are read out', () => {
  const dispatch = vi.fn();
  launchView(dispatch, 29, false, 'user-7');
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 'user-7' }));

  launchView(dispatch, 4);
  expect(dispatch).toHaveBeenLastCalledWith({ type: 'READ_OUT_LOUD', payload: false });
});
