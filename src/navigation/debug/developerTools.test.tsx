import { act, cleanup, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DriverActivityModule } from '@/activities/DriverActivityModule';
import { TrackingModule } from '@/activities/drivestate/TrackingModule';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { logger } from '@/core/logging/logger';
import { pressText } from '@/core/screens/testing/press';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { i18n } from '@/core/startup/i18n';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { InstructionsetResponseDecoder } from '@/instructionset/arrival/InstructionsetResponseDecoder';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { permissions } from '@/platform/device/permissions.node';
import { fileViewer } from '@/platform/files/fileViewer.node';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { DebugInfoBlock } from './DebugInfoBlock';
import { MainOverviewPage } from './MainOverviewPage';

let store: AppStore;
beforeEach(() => {
  store = resetStore();
});
afterEach(async () => {
  cleanup();
  vi.useRealTimers();
  await i18n.changeLanguage('en');
  trackingConstants.navigate.default = 'Google Maps';
});

const navigation = {
  isFocused: () => true,
  canGoBack: () => false,
  addListener: () => () => undefined,
} as unknown as Parameters<typeof MainOverviewPage>[0]['navigation'];
const openPage = () => renderInApp(store, <MainOverviewPage navigation={navigation} />);
const openPanel = () => renderInApp(store, <DebugInfoBlock onClose={() => undefined} />);
const isDisabled = (text: string) => Boolean(screen.getByText(text).closest('[aria-disabled="true"]'));

test('logs can be mailed only by a driver with a mail address', async () => {
  openPage();
  expect(screen.queryByText('send logs')).toBeNull();
  cleanup();

  const send = vi.spyOn(logger, 'sendLogFilesByEmail').mockResolvedValue();
  setSlices(store, { auth: { user: { sub: 'auth0|jan', email: 'jan@corvanta.test' } } });
  openPage();
  await pressText('send logs');
  expect(send).toHaveBeenCalledWith(expect.objectContaining({ to: 'jan@corvanta.test' }));
});

test('a log file is opened from the list, and one that cannot be opened breaks nothing', async () => {
  vi.spyOn(logger, 'getLogFiles').mockResolvedValue([{ name: '_Logs_UI.txt', path: '/logs/ui' }]);
  openPage();
  await pressText('Show logs');
  await pressText('_Logs_UI.txt');
  expect(fileViewer.opened).toEqual(['/logs/ui']);

  fileViewer.error = new Error('no viewer');
  await pressText('_Logs_UI.txt');
  await pressText('Close');
  expect(screen.queryByText('_Logs_UI.txt')).toBeNull();
});

test('the buttons switch through three navigation apps and three languages, and leave others alone', async () => {
  openPage();
  for (const app of ['Google Maps', 'Sygic', 'Waze']) await pressText(`Navigation - ${app}`);
  expect(screen.getByText('Navigation - Google Maps')).toBeDefined();

  await pressText('Change language [EN]/NL/AR');
  expect(i18n.language).toBe('nl');
  cleanup();

  trackingConstants.navigate.default = 'Sygic Truck';
  await i18n.changeLanguage('de');
  openPage();
  await pressText('Navigation - Sygic Truck');
  await pressText('Change language EN/NL/AR');
  expect(screen.getByText('Navigation - Sygic Truck')).toBeDefined();
  expect(i18n.language).toBe('de');
});

test('the test data is what the backend would send', async () => {
  const setPlanningData = vi
    .spyOn(planningActionThunks, 'setPlanningData')
    .mockImplementation(() => async () => {});
  const decodeIs = vi.spyOn(ISCoreActions, 'decodeIs').mockReturnValue(async () => undefined);
  openPage();
  await pressText('Load IS Manually');
  await vi.waitFor(() => expect(setPlanningData).toHaveBeenCalled());

  const [id, text] = decodeIs.mock.lastCall!;
  expect(await InstructionsetResponseDecoder.decodeIs(id, text!)).toMatch(/^<\?xml.*<\/IS>$/s);
  expect(setPlanningData).toHaveBeenCalledWith([
    { Type: 'PlanningV4', Message: expect.objectContaining({ Places: expect.any(Array) }) },
  ]);
  expect(store.getState().questionPath.loadISManually).toBe(false);
});

test('a missing permission opens the permissions page', async () => {
  openPage();
  await pressText('check permission');
  expect(store.getState().setting.permissionDenied).toBe(false);
  permissions.statuses.CAMERA = 'blocked';
  await pressText('check permission');
  expect(store.getState().setting.permissionDenied).toBe(true);
});

test('a rolling vehicle drives after a minute, unless another state is chosen before', async () => {
  const stopTracking = vi.spyOn(TrackingModule, 'stopTracking').mockImplementation(() => {});
  const handleDriveState = vi.spyOn(DriverActivityModule, 'setDriveState');
  openPanel();
  expect(['Standstill', 'Rolling', 'Driving', 'Stopping'].map(isDisabled)).toEqual([true, true, true, true]);
  await pressText('Auto');
  expect(stopTracking).toHaveBeenCalledOnce();
  expect(['Standstill', 'Rolling', 'Driving', 'Stopping'].map(isDisabled)).toEqual([true, false, true, true]);

  vi.useFakeTimers();
  const state = () => store.getState().driveState;
  await pressText('Rolling');
  expect(state()).toMatchObject({ state: 'Rolling', stateLocation: { speed: 30 } });
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect(state().state).toBe('Driving');

  await pressText('Stopping');
  await pressText('Driving');
  await act(() => vi.advanceTimersByTimeAsync(120_000));
  expect(handleDriveState.mock.calls.map(([driveState]) => driveState.state)).toEqual([
    'Rolling',
    'Driving',
    'Stopping',
    'Driving',
  ]);
});

test('the buttons switch through the settings of the reminders, within their limits', async () => {
  openPanel();
  await pressText('>');
  expect(screen.getByText('whatHappensPopupInterval: 180')).toBeDefined();
  act(() => {
    setSlices(store, {
      config: {
        questionPath: { ...store.getState().config.questionPath, whatHappensRepeatIntervalInSec: 5 },
      },
    });
  });
  await pressText('<');
  expect(screen.getByText('whatHappensPopupInterval: 0')).toBeDefined();

  for (const mode of ['Single Beep', 'Repetitive Beep', 'No Beep'])
    await pressText(`Popup Beep Mode: ${mode}`);
  await pressText('Popup When In Background: Notification');
  await pressText('CloseQpWhenDriving: Disabled');
  await pressText('MileagePopup: DontShowPopup');
  await pressText('MileagePopup: DontShowPopup');
  await pressText('No time zone set');
  await pressText('America/New_York');

  const { general, questionPath, user } = store.getState().config;
  expect(general).toMatchObject({ popupBeepBehaviour: 'SingleBeep', popupWhenInBackground: 'Popup' });
  expect(questionPath).toMatchObject({
    closeQpWhenDriving: 'Enabled',
    mileagePopup: 'ShowPopupWithMileageQuestionWithPlanningOnly',
  });
  expect(user.timezone).toBe('America/New_York');
});

test('positions are listed newest first, with the time since the one before', async () => {
  const at = (second: number, speed: number, driveState?: string) => ({
    time: Date.UTC(2024, 0, 5, 8, 0, second),
    latitude: 50.1,
    longitude: 2,
    speed,
    driveState,
  });
  setSlices(store, {
    config: { user: { timezone: 'UTC' } },
    driveState: { lastLocations: [at(0, 0), at(5, 12.5), at(20, 40, 'Driving')] },
  });
  openPanel();
  await pressText('Locations');
  const text = screen.getByText(/^Build: Release/).textContent;
  expect(text.slice(text.indexOf('Last locations:'))).toBe(
    [
      'Last locations:',
      '2024/01/05 08:00:20 - 00:00:15, 50.1000000, 2.0000000, 40.00 kph, Driving',
      '2024/01/05 08:00:05 - 00:00:05, 50.1000000, 2.0000000, 12.50 kph, [Driving]',
      '2024/01/05 08:00:00 - 00:00:00, 50.1000000, 2.0000000, 0.00 kph, [Standstill]',
    ].join('\n'),
  );
});
