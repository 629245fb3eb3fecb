/*
 * Runs the logbook pages with the app's real store, a simulated map and a fixed clock. Database
 * reads are replaced by filters over a few activities and locations defined here, so choosing
 * other days changes what is loaded. Tests act through rows, pins, buttons and the back key, then
 * compare drawn texts, store state and the map's camera.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { DateRanges, getDateRange } from 'component-kit/utils/dateRanges';
import type { Action } from 'questionpath';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ActivityDbHelper } from '@/activities/data/ActivityDbHelper';
import { DriveStateDB } from '@/activities/data/DriveStateDB';
import type { LocationSample } from '@/activities/data/LocationSample';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import { Activity, ActivityActionIds, Vehicle } from '@/core/activity/Activity';
import { defaultConfig } from '@/core/configuration/state/defaultConfig';
import type { DbHelper } from '@/core/database/DbHelper';
import { deviceActions } from '@/core/device/state/deviceActions';
import type { PageProps } from '@/core/pages/pageRegistry';
import { press } from '@/core/screens/testing/press';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { store } from '@/core/store/store';
import { type SliceFields, setSlices } from '@/core/store/testing/setSlices';
import { pressBackKey } from '@/platform/input/backKey.node';
import { playedMap } from '@/platform/map/mapCode.node';
import { ActivitySelectionPage } from './ActivitySelectionPage';
import { DriverActivityHistoryPage } from './DriverActivityHistoryPage';
import { DriverActivityMapviewPage } from './DriverActivityMapviewPage';

/**
 * Noon in UTC, the time zone set for the user below, so the expected times can be read off the
 * hours: one hour ago is 11:00.
 */
const now = Date.parse('2026-03-05T12:00:00Z');
const hoursAgo = (hours: number) => new Date(now - hours * 3_600_000);
const vehicle = new Vehicle(7, '123', 'AB-1');
/**
 * Without until the activity is still running, and without latitude it has no place. Both are
 * passed on through &&, so 0 would not work as a value for either.
 */
const activity = (id: number, name: string, from: number, until?: number, latitude?: number) =>
  Object.assign(new Activity(id, undefined, 1000 + id, name, vehicle, hoursAgo(from)), {
    endTime: until && hoursAgo(until),
    latitude,
    longitude: latitude && 5,
  });
const rest = activity(4, 'Rest', 1, undefined, 52);
/**
 * The name is empty on purpose: the expected 'Driving' has to come from the action id.
 */
const drive = activity(3, '', 2, 1, 51.5).setActionId(ActivityActionIds.Driving);
/**
 * Newest first, so the index here is also the row's index: Rest 0, the drive 1, Border 2, Loading
 * 3. Border has no place, and Loading falls two days earlier, which gives a second section.
 */
const stored = [rest, drive, activity(2, 'Border', 3, 2), activity(1, 'Loading', 50, 49, 50)];
const sample = (hours: number, latitude: number) =>
  ({ time: +hoursAgo(hours), latitude, longitude: 5 }) as LocationSample;

const goBack = vi.fn();
const navigation = { goBack } as unknown as PageProps['navigation'];
const change = (changes: SliceFields) => act(() => setSlices(store, changes));
const state = () => store.getState().activityReducer;
const textsOf = (id: string) => screen.queryAllByTestId(id).map(({ textContent }) => textContent);
const pressRow = (index: number) => act(() => fireEvent.click(screen.getAllByTestId('activityRow')[index]!));
/**
 * Gives -1 when no row is highlighted.
 */
const highlighted = () =>
  screen.getAllByTestId('activityRow').findIndex((row) => row.matches('[aria-current=true]'));
/**
 * The selected pin and the vehicle have other test ids and are not counted.
 */
const pins = () => playedMap().props.markers.filter(({ testID }) => testID === 'activityMarker');

/**
 * The device type is set before rendering, and the asynchronous act lets the first load finish
 * before a test looks at the rows.
 */
async function openHistory(device: 'phone' | 'tablet') {
  store.dispatch(deviceActions.setDeviceType(device));
  await act(async () => void renderInApp(store, <DriverActivityHistoryPage navigation={navigation} />));
}

beforeEach(() => {
  // The fake clock also moves along with real time, so code that waits for a timer does not hang.
  vi.useFakeTimers({ now, shouldAdvanceTime: true });
  store.dispatch({ type: 'LOGOUT' });
  vi.spyOn(ActivityDbHelper, 'loadActivitiesFromDB').mockImplementation(async (_db, _user, range) =>
    stored.filter((listed) => listed.inRange(range)),
  );
  // Filters by the start alone, which leaves the end of the range to the page.
  vi.spyOn(DriveStateDB, 'fetchLocations').mockImplementation(async (_db, _user, since = 0) =>
    [sample(49.5, 50), sample(2, 51.5), sample(1, 52)].filter(({ time }) => time >= since),
  );
  setSlices(store, {
    auth: { user: { sub: 'anna' }, vehicle } as SliceFields['auth'],
    config: { user: { timezone: 'UTC' }, map: defaultConfig.map },
    activityReducer: {
      db: {} as DbHelper,
      loadingState: 'ready',
      currentActivity: rest,
      selectedActivityDateRange: getDateRange(DateRanges.last7days),
    },
    driveState: { lastLocations: [sample(1, 52)] },
  });
});
afterEach(() => {
  // Unmounts while the fake clock is still in place, so that timers of the pages are cleared on
  // the clock that started them.
  cleanup();
  vi.useRealTimers();
});

it('a phone lists the days, and opens the map for an activity that has a place', async () => {
  await openHistory('phone');
  expect(textsOf('driverListSectionHeader')).toEqual(['AB-1  (05 Mar 2026)', 'AB-1  (03 Mar 2026)']);
  // Title, times and duration follow each other without a gap in the text content. Rest is still
  // running, so its end is the present time, 12:00.
  expect(textsOf('activityRow').slice(0, 3)).toEqual([
    'Rest11:00 - 12:0001:00',
    'Driving10:00 - 11:0001:00',
    'Border (?)09:00 - 10:0001:00',
  ]);
  // Border has no place, so the press highlights it but stays on the list, and a second press
  // takes the highlight away.
  pressRow(2);
  expect([highlighted(), state().visiblePageName]).toEqual([2, undefined]);
  pressRow(2);
  expect(highlighted()).toBe(-1);
  pressRow(1);
  expect([state().selectedActivity, state().visiblePageName]).toEqual([drive, 'DriverActivityMapview']);
});

it('the list is the first page only if the driver has no actions to start', async () => {
  await openHistory('phone');
  const title = () => store.getState().mainNavigation.headerBarOptions.title;
  expect(title()).toBe('Activities');
  const { registrations } = store.getState().questionPath;
  // A single action is enough to turn the list into a nested page, from which the back key leads
  // to the overview.
  change({ questionPath: { registrations: { ...registrations, actions: [{} as Action] } } });
  expect(title()).toBe('Activities history');
  act(() => void pressBackKey());
  expect(state().visiblePageName).toBe('DriverActivitiesOverview');
});

it('the duration of the running activity is updated every minute, and the activity stays selected', async () => {
  await openHistory('phone');
  pressRow(0);
  // One second more than a minute, to be past the tick: 12:00 becomes 12:01 and the duration
  // 01:01.
  await act(() => vi.advanceTimersByTimeAsync(61_000));
  expect([textsOf('activityRow')[0], highlighted()]).toEqual(['Rest11:00 - 12:0101:01', 0]);
});

it('the duration is not updated behind another page, and is right when the driver comes back', async () => {
  let isFocused = true;
  const listeners = new Set<() => void>();
  // Stands in for the navigation's focus state. The event name is ignored, so listeners for focus
  // and blur are all called on a turn and have to ask isFocused.
  const page = {
    isFocused: () => isFocused,
    addListener(_: string, listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  const turnTo = (isOnView: boolean) =>
    act(async () => {
      // Changed before the listeners run, because they read it.
      isFocused = isOnView;
      for (const listener of listeners) listener();
    });
  store.dispatch(deviceActions.setDeviceType('phone'));
  await act(
    async () =>
      void renderInApp(
        store,
        <NavigationContext value={page as never}>
          <DriverActivityHistoryPage navigation={navigation} />
        </NavigationContext>,
      ),
  );
  await turnTo(false);
  const { activityData } = state();
  await act(() => vi.advanceTimersByTimeAsync(301_000));
  // Compares the object itself: a tick would have replaced the array even if its contents looked
  // alike.
  expect(state().activityData).toBe(activityData);
  await turnTo(true);
  // Five full minutes passed out of view, and coming back is enough to catch up with them.
  expect(textsOf('activityRow')[0]).toBe('Rest11:00 - 12:0501:05');
});

it('on a tablet a row zooms the map, and a pin highlights its row without zooming', async () => {
  await openHistory('tablet');
  // The drive and Border are missing, one for being a drive and the other for having no place.
  // Sorting keeps the test independent of the order of the pins.
  expect(
    pins()
      .map(({ accessibilityLabel }) => accessibilityLabel)
      .sort(),
  ).toEqual(['Loading', 'Rest']);
  const { moves } = playedMap();
  const movesBefore = moves.length;
  const scroll = vi.fn();
  // Replaces the element's own scroll, so that calls by the list are recorded with their target.
  screen.getByTestId('activityList').scroll = scroll;
  await act(async () =>
    pins()
      .find(({ id }) => id === '1')
      ?.onPress?.(),
  );
  // The pin of activity 1 highlights the last row, and the number of camera moves is unchanged.
  expect([highlighted(), moves.length]).toEqual([3, movesBefore]);

  pressRow(1);
  // The list scrolls only for the pin: past two headers and three rows, less the header that sticks to the top.
  expect(scroll.mock.calls).toMatchObject([[{ top: 2 * 27.5 + 3 * 93.5 - 43 }]]);
  expect(textsOf('selectedMarker')[0]).toContain('Driving');
  expect(playedMap().camera.latitude).toBeCloseTo(51.5);
  expect(playedMap().camera.zoom).toBeGreaterThan(15);
  expect(state().visiblePageName).toBeUndefined();
});

it('when other days are chosen, the map shows their route and fits their activities', async () => {
  await openHistory('tablet');
  const route = () => playedMap().props.lines[0]?.paths[0]?.length;
  expect(route()).toBe(3);
  // All the places lie between 50 and 52, so the middle is near 51.
  expect(playedMap().camera.latitude).toBeLessThan(51.2);
  await act(() =>
    store.dispatch(activityActionThunks.selectActivityDateRange(getDateRange(DateRanges.last24Hrs))),
  );
  // The location from 49.5 hours ago drops out and two remain. The fitted activities now lie at
  // 51.5 and 52, hence a middle close to 51.75.
  expect(route()).toBe(2);
  expect(playedMap().camera.latitude).toBeCloseTo(51.74, 1);
});

it('a map without activities follows the vehicle until the driver drags it', async () => {
  store.dispatch(deviceActions.setDeviceType('phone'));
  renderInApp(store, <DriverActivityMapviewPage navigation={navigation} />);
  // Replaces the whole list of locations with one, which is then the vehicle's position.
  const moveTo = (latitude: number) => change({ driveState: { lastLocations: [sample(0, latitude)] } });
  moveTo(53);
  expect(playedMap().camera.latitude).toBeCloseTo(53);
  // After the drag the camera stays at 53 while the vehicle goes on to 54. With no activities to
  // fit, the zoom button brings it back to the vehicle.
  act(() => playedMap().drag(10, 0));
  moveTo(54);
  expect(playedMap().camera.latitude).toBeCloseTo(53);
  await press('zoomToAllActivities');
  expect(playedMap().camera.latitude).toBeCloseTo(54);

  await press('toggleMapType');
  expect(playedMap().props.baseMap.styleUrl).toContain('satellite');
  // Another provider hides the switch of map types, and the selected activity makes the panel
  // appear.
  change({
    config: { map: { ...defaultConfig.map, provider: 0 } },
    activityReducer: { selectedActivity: rest },
  });
  expect(screen.queryByTestId('toggleMapType')).toBeNull();
  expect(textsOf('activityPanel')).toEqual(['AB-1 (05 Mar 2026)Rest11:00 - 12:0001:00']);
  act(() => void pressBackKey());
  expect([state().selectedActivity, state().visiblePageName]).toEqual([undefined, 'DriverActivityHistory']);
});

it('an activity can be changed into any other but driving', async () => {
  change({ activities: { activityDetails: { state: 'Loading' } } });
  renderInApp(store, <ActivitySelectionPage navigation={navigation} />);
  const names = screen.getAllByTestId(/^ListItemID_/).map(({ textContent }) => textContent);
  // Loading is left out as the activity under way, and driving cannot be chosen by hand.
  expect([names.length, names.includes('Loading'), names.includes('Driving')]).toEqual([14, false, false]);
  await press('ListItemID_0');
  // Choosing an activity leaves the page, and does so exactly once.
  expect(goBack).toHaveBeenCalledOnce();
});
