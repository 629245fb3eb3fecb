import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import { expect, test, vi } from 'vitest';
import { Activity } from '@/core/activity/Activity';
import { DbHelper } from '@/core/database/DbHelper';
import { logger } from '@/core/logging/logger';
import type { ActivityAction } from './activityActions';
import { activityActions } from './activityActions';
import { activityActionThunks } from './activityActionThunks';
import { type ActivityV1State, activityReducer, activityV1StartState } from './activityReducer';
import { activityReducerTransform } from './activityReducerTransform';

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000);
const began = (id: number, minutes: number, endTime?: Date) =>
  new Activity(id, undefined, 1001, 'Loading', undefined, minutesAgo(minutes), endTime);
const after = (actions: ActivityAction[], state?: ActivityV1State) =>
  actions.reduce<ActivityV1State>(activityReducer, state ?? activityV1StartState);
const range = getDateRange(DateRanges.last7days);
const list = (...activities: Activity[]) =>
  activityActions.updateActivityData('successful', range, activities);

test('the oldest open activity of a loaded list becomes the current one, unless there is one already', () => {
  const [newest, oldest] = [began(2, 10), began(1, 20)];
  const loaded = after([list(newest, oldest, began(0, 30, minutesAgo(25)))]);
  expect(loaded.currentActivity).toBe(oldest);
  expect(after([list(newest)], loaded).currentActivity).toBe(oldest);
});

test('a failed load empties the list and the selection, and a load under way keeps them', () => {
  const activity = began(1, 10);
  const state = after([list(activity), activityActionThunks.selectActivity(activity)]);
  expect(after([activityActions.updateActivityData('loading', range)], state)).toMatchObject({
    activityData: [activity],
    selectedActivity: activity,
  });
  expect(after([activityActions.updateActivityData('failed', range, [])], state)).toMatchObject({
    activityData: [],
    selectedActivity: undefined,
  });
});

test('changed activities are merged into the list, newest first', () => {
  const same = began(3, 10);
  const state = after([list(began(2, 10), began(1, 30))]);
  same.startTime = state.activityData[0]!.startTime;
  const [changed, late, outside] = [began(1, 30, minutesAgo(10)), began(4, 40), began(5, 60 * 24 * 9)];
  outside.setEndTime(minutesAgo(60 * 24 * 8));
  const merged = after([activityActions.updateActivities([changed, same, late, outside], outside)], state);
  expect(merged.activityData.map(({ id }) => id)).toEqual([3, 2, 1, 4]);
  expect(merged.activityData[2]).toBe(changed);
  expect(merged.currentActivity).toBe(outside);
});

test('a server id is noted on the listed activity; for another one the log says so', () => {
  const info = vi.spyOn(logger, 'info');
  const state = after([list(began(1, 10)), activityActions.updateActivityServerId(1, 42)]);
  expect(state.activityData[0]!.serverId).toBe(42);
  expect(after([activityActions.updateActivityServerId(2, 43)], state)).toBe(state);
  expect(info).toHaveBeenLastCalledWith('ACTIVITIES', expect.stringContaining('id 2 not found in state'));
});

test('a forced selection is a copy', () => {
  const activity = began(1, 10);
  const state = after([activityActionThunks.selectActivity(activity, true)]);
  activity.setServerId(1);
  expect(state.selectedActivity).toEqual(began(1, 10).setStartTime(activity.startTime!));
});

test('a sign-out keeps only the open database, and a new instruction set empties the list', () => {
  const db = new DbHelper('activities.db', { version: 1, upgrades: { to_latest_version: [] } });
  const state = after([
    { type: 'INIT_ACTIVITY_DB', payload: { db } },
    list(began(1, 10)),
    activityActions.setActionListTabIndex(1),
  ]);
  expect(after([{ type: 'LOGOUT' }], state)).toEqual({ ...activityV1StartState, db, loadingState: 'ready' });
  expect(after([{ type: 'LOGOUT' }]).loadingState).toBe('init');
  expect(after([{ type: 'QP_CLEAR_ALL_DATA' }], state)).toMatchObject({
    loadingState: 'cleanup',
    activityData: [],
    currentActivity: { id: 1 },
  });
});

test('a restart keeps the running activity and the list of the present days', () => {
  const [running, lastMonth] = [began(2, 10), began(1, 60 * 24 * 30, minutesAgo(60 * 24 * 29))];
  const saved = activityReducerTransform.save(after([list(running, lastMonth)]));
  const restored = activityReducerTransform.load(JSON.parse(JSON.stringify(saved)));
  expect(restored).toMatchObject({ loadingState: 'init', currentActivity: running });
  expect(restored.activityData).toEqual([running]);
});
