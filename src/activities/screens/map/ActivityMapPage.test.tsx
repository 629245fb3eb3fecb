import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { lightTheme } from 'component-kit/themes/lightTheme';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActivityTrip, TripActivity, TripLocation } from '@/activities/history/ActivityTrip';
import { activityFilterChoices } from '@/activities/history/activityFilterChoices';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { BFFClient } from '@/core/bff/BFFClient';
import { deviceActions } from '@/core/device/state/deviceActions';
import { DEFAULT_REGION } from '@/core/map/mapConfig';
import type { PageProps } from '@/core/pages/pageRegistry';
import { press } from '@/core/screens/testing/press';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { store } from '@/core/store/store';
import { type SliceFields, setSlices } from '@/core/store/testing/setSlices';
import { pressBackKey } from '@/platform/input/backKey.node';
import { playedMap } from '@/platform/map/mapCode.node';
import { ActivityMapPage } from './ActivityMapPage';

const at = (time: string) => `2026-03-05T${time}:00Z`;
const position = (time: string, latitude: number, longitude: number, heading = 0): TripLocation => ({
  assetId: 'a-1',
  udId: time,
  positionTime: at(time),
  latitude,
  longitude,
  heading,
  speed: 80,
});
function activity(
  id: string,
  from: string,
  until: string | null,
  fields: Partial<TripActivity>,
): TripActivity {
  const { latitude, longitude } = fields;
  const startPosition = latitude && longitude ? { latitude, longitude } : undefined;
  const times = { startTime: at(from), endTime: until && at(until) };
  return { id, udId: id, assetId: 'a-1', startPosition, coordinates: [], ...times, ...fields };
}

const bend = [position('09:40', 51, 5), position('09:20', 51.3, 4.5), position('09:00', 51, 4)];
const onward = [position('11:20', 52, 5, 45), position('11:10', 51.6, 5), position('11:00', 51.2, 5)];
const driving = { activityType: 'DRIVING', startMileage: 40 };
const pastDrive = activity('past', '09:00', '09:40', { ...driving, endMileage: 87, coordinates: bend });
const loading = activity('stop', '09:40', '10:00', { activityName: 'Loading', latitude: 51, longitude: 5 });
const nowhere = activity('nowhere', '10:00', '10:30', { activityName: 'Rest' });
const running = activity('running', '11:00', null, { ...driving, coordinates: onward });
const trips: ActivityTrip[] = [
  { assetId: 'a-1', startDate: at('11:00'), endDate: null, data: [running] },
  { assetId: 'a-1', startDate: at('09:00'), endDate: at('10:30'), data: [nowhere, loading, pastDrive] },
];

const goBack = vi.fn();
const change = (changes: SliceFields) => act(() => setSlices(store, changes));
const selection = () => store.getState().activities.activityDetails;
const title = () => store.getState().mainNavigation.headerBarOptions.title;
const sheet = () => screen.queryByTestId('activityDetails')?.textContent;
const marker = (id: string) => playedMap().props.markers.find((shown) => shown.id.startsWith(id));
const lines = () => playedMap().props.lines.map(({ color, paths }) => [color, paths.flat().length]);
const pressLine = (latitude: number, longitude: number) =>
  act(() => playedMap().props.lines[0]?.onPress?.({ latitude, longitude }));

function open(selected?: TripActivity) {
  store.dispatch(activityActionsV2.setActivityDetails(selected ?? {}, Boolean(selected)));
  renderInApp(store, <ActivityMapPage navigation={{ goBack } as unknown as PageProps['navigation']} />);
}

beforeEach(() => {
  vi.useFakeTimers({ now: Date.parse(at('12:00')), toFake: ['Date'] });
  goBack.mockClear();
  store.dispatch({ type: 'LOGOUT' });
  store.dispatch(deviceActions.setDeviceType('phone'));
  setSlices(store, {
    config: { user: { timezone: 'UTC' } },
    mainNavigation: { isTabBarVisible: false },
    activities: {
      activityGroup: trips,
      tripsLocations: [...onward, ...bend],
      assets: [{ assetId: 'a-1', assetName: 'AB-1' }],
      address: [{ latitude: 51, longitude: 5, address: 'Dock 5' }],
    },
  });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

describe('the map', () => {
  const { tokens, palette } = lightTheme.colors;
  const { contrast, secondary, primary } = tokens.border;

  it('has a pin for each stop with a place, the vehicle where it is, and a direction mark on each route', () => {
    open();
    const spots = playedMap().props.markers.map(({ id, position }) => [
      id.replace(/ \d+/g, ''),
      position.latitude,
    ]);
    expect(Object.fromEntries(spots)).toEqual({
      running: 52,
      stop: 51,
      'direction running': 51.6,
      'direction past': 51.3,
    });
    expect(screen.getAllByTestId('directionMark')[0]?.style.transform).toBe('rotate(-90deg)');
  });

  it('draws the open trip and the selected drive differently from the rest, within the chosen period', () => {
    open();
    expect(lines()).toEqual([
      [contrast, 6],
      [secondary.default, 3],
      [palette.secondary.main, 3],
    ]);
    act(() => marker('direction past')?.onPress?.());
    expect(lines()).toEqual([
      [contrast, 6],
      [palette.secondary.main, 3],
      [primary.active, 3],
    ]);
    // After a restart the dates of the range are texts.
    const filterCustomRange = { startTime: at('09:20'), endTime: at('11:00') };
    change({ activities: { filterIndex: activityFilterChoices.CUSTOM_RANGE, filterCustomRange } });
    expect(lines().map(([, length]) => length)).toEqual([3, 1, 2]);
  });

  it('a press on a line selects the drive that encloses it, or else the nearest', () => {
    open();
    pressLine(51.05, 4.9);
    expect(selection().id).toBe('past');
    expect(playedMap().camera.longitude).toBeCloseTo(4.5);
    pressLine(51.7, 5.001);
    expect(selection().id).toBe('running');
  });

  it('moves to a pressed stop once, and back to it at every second refresh', () => {
    open();
    act(() => marker('stop')?.onPress?.());
    expect(screen.getByTestId('activityMarkerReference').textContent).toContain('Loading');
    const moves = [1, 2, 3].map(() => {
      act(() => playedMap().drag(50, 0));
      change({ activities: { activityGroup: [...trips] } });
      return playedMap().moves.length;
    });
    expect(moves).toEqual([2, 2, 3]);
    expect(store.getState().config.map.isUserDraggingMap).toBe(true);
  });

  it('does not move to a stop that began without reception', () => {
    open({ ...nowhere, startPosition: { latitude: 0, longitude: 0 }, latitude: 0, longitude: 0 });
    expect([playedMap().moves, marker('selected')]).toEqual([[], undefined]);
  });

  it('recognises a stop that came as an event in the fetched history', () => {
    open({ ...loading, id: undefined, activityId: 'of the event' });
    expect([marker('selected')?.testID, marker('stop')]).toEqual(['activityMarkerReference', undefined]);
  });

  it('shows a selected running drive that is no longer in the history of today', () => {
    change({ activities: { activityGroup: [], tripsLocations: [] } });
    open(running);
    expect(playedMap().props.initialCamera.longitude).toBeCloseTo(DEFAULT_REGION.longitude);
    expect(playedMap().camera.longitude).toBeCloseTo(5);
    expect(lines()).toEqual([[primary.active, 3]]);
  });
});

describe.each(['phone', 'tablet'] as const)('the details on a %s', (device) => {
  beforeEach(() => void store.dispatch(deviceActions.setDeviceType(device)));

  it.each([
    [pastDrive, 'Driving05 MarCommentAB-147 km09:00 - 09:40 (40m)'],
    [running, 'Driving05 MarCommentAB-111:00 - Now'],
    [loading, 'Loading05 MarCommentAB-1Dock 509:40 - 10:00 (20m)'],
    [{ ...loading, udId: null, address: 'Gate' }, 'Loading05 MarAB-1Gate09:40 - 10:00 (20m)'],
  ])('of $id', (selected, text) => {
    open(selected);
    expect([title(), sheet()]).toEqual(['Activity detail', text]);
  });

  it('close, and the tab bar is back when the driver leaves the map', async () => {
    open(loading);
    await press('BottomSheetClose');
    expect([title(), sheet(), selection()]).toEqual(['Activities', undefined, {}]);
    expect(store.getState().mainNavigation.isTabBarVisible).toBe(device === 'tablet');
    expect(playedMap().camera.zoom < 9).toBe(device === 'phone');
    act(() => void pressBackKey());
    expect(goBack).toHaveBeenCalledOnce();
    cleanup();
    expect(store.getState().mainNavigation.isTabBarVisible).toBe(true);
  });
});

it('only a saved comment is sent, for the activity it was begun on, and leaving the editor keeps the selection', async () => {
  const send = vi.spyOn(BFFClient, 'sendMessage').mockResolvedValue(undefined);
  const field = () => screen.getByRole<HTMLTextAreaElement>('textbox');
  open({ ...loading, comments: 'Old' });
  await press('BottomSheetAction');
  fireEvent.change(field(), { target: { value: 'Never mind' } });
  act(() => void pressBackKey());
  expect([title(), selection().id, goBack.mock.calls]).toEqual(['Activity detail', 'stop', []]);

  await press('BottomSheetAction');
  expect([title(), field().value, field().maxLength]).toEqual(['Comment', 'Old', 250]);
  await press('clearCommentBtnID');
  change({ activities: { activityDetails: running } });
  await press('SaveBtn');
  expect(send.mock.calls.map(([{ messageType, body }]) => [messageType, body])).toEqual([
    ['ACTIVITY_UPDATE', '{"updateType":"comments","value":"","id":"stop"}'],
  ]);
  expect(title()).toBe('Activity detail');
});

it('a comment that the office does not have yet is there when the driver opens it again', async () => {
  vi.spyOn(BFFClient, 'sendMessage').mockRejectedValue('no network');
  const field = () => screen.getByRole<HTMLTextAreaElement>('textbox');
  open(loading);
  await press('BottomSheetAction');
  fireEvent.change(field(), { target: { value: ' No room ' } });
  await press('SaveBtn');
  await press('BottomSheetAction');
  expect(field().value).toBe('No room');
  cleanup();

  // Opened from the list.
  open(store.getState().activities.activityGroup[1]!.data[1]);
  await press('BottomSheetAction');
  expect(field().value).toBe('No room');
});
