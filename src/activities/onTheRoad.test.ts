import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { startApp } from '@/questionpath/testing/startApp';
import { type RunningServices, startServices } from '~/services/startServices';

let services: RunningServices;
let folder: string;
beforeAll(async () => {
  services = await startServices();
});
afterAll(() => services.stop());
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-02T08:00:00Z') });
  folder = mkdtempSync(join(tmpdir(), 'corvanta-driving-'));
});
afterEach(() => {
  vi.useRealTimers();
  rmSync(folder, { recursive: true, force: true });
});

it('a driver leaves a workflow open, drives, stops, is reminded of it and does something else', async () => {
  const app = await startApp({ folder, backendUrl: services.url, generation: 'v1' });
  const { appDuties } = await import('@/navigation/connectFeatures');
  const { DriverActivityModule } = await import('./DriverActivityModule');
  const { defaultConfig } = await import('@/core/configuration/state/defaultConfig');
  app.playDuties(appDuties);
  const reminderInterval = { ...defaultConfig.questionPath, whatHappensRepeatIntervalInSec: 0.05 };
  app.setSlices({
    auth: { loggedInState: 'log_in_success' },
    config: { questionPath: reminderInterval as never },
    questionPath: { loadingState: questionPathLoadingStates.actionsReady },
  });
  await DriverActivityModule.setPopupsAllowed(true);

  const goTo = (time: string) => vi.setSystemTime(`2026-03-02T${time}Z`);
  const choose = async (time: string, name: string) => {
    goTo(time);
    const action = (await app.db.getAllActions()).find(({ englishName }) => englishName === name)!;
    await app.store.dispatch(app.actions.start(action));
  };
  const drive = async (time: string, state: string, latitude: number) => {
    goTo(time);
    const location = { time: Date.now(), latitude, longitude: 5, speed: 0 };
    await DriverActivityModule.setDriveState({ state, location });
  };
  const isReminded = () => app.state().showIncompleteWorkflowPopup;

  await choose('08:00:00', 'Border');
  expect(app.state().activities.currentQuestion).toBeDefined();
  await drive('09:00:00', 'Rolling', 52.1);
  expect(isReminded()).toBe(false);
  await drive('09:01:00', 'Driving', 52.2);
  await vi.waitFor(() => expect(isReminded()).toBe(true));
  await drive('10:00:00', 'Stopping', 52.8);
  await drive('10:01:00', 'Standstill', 52.8);
  expect(app.state().activities.currentAction?.englishName).toBe('Border');
  await choose('10:05:00', 'Refuelling');
  await app.kill();

  const activities = services.switches.arrived
    .filter(({ url }) => url === '/v1/actions')
    .map(({ body }) => body as { actionId: string; creationTimestamp: string; location: object })
    .map(({ actionId, creationTimestamp, location }) => [
      actionId,
      creationTimestamp.slice(11, 19),
      location,
    ]);
  expect(activities).toEqual([
    ['1004', '08:00:00', {}],
    ['1', '09:00:00', { latitude: 52.1, longitude: 5 }],
    ['1004', '10:00:00', { latitude: 52.8, longitude: 5 }],
    ['1005', '10:05:00', {}],
  ]);
});

/** A phone that follows its vehicle, with the hours of one day. */
async function startFollowing() {
  const app = await startApp({ folder, backendUrl: services.url, generation: 'v1' });
  const { appDuties } = await import('@/navigation/connectFeatures');
  const { DriverActivityLoaderHelper } = await import('./DriverActivityLoaderHelper');
  const { TrackingModule } = await import('./drivestate/TrackingModule');
  app.playDuties(appDuties);
  await DriverActivityLoaderHelper.init();
  return {
    app,
    async drive(time: string, kph: number, latitude: number, rememberedFrom = timeOf(time)) {
      vi.setSystemTime(timeOf(time));
      id += 1;
      const position = { id, time: rememberedFrom, latitude, longitude: 5, accuracy: 5, speed: kph / 3.6 };
      await TrackingModule.setNewLocation(position);
    },
    /** The workflows are there a moment after the link. */
    async beginShift(linkedAt: string, driverId: number, time = linkedAt) {
      vi.setSystemTime(timeOf(time));
      app.setSlices({
        auth: {
          selectedAppVersion: 'v1',
          loggedInState: 'log_in_success',
          vehicleLinkState: 'linked',
          vehicle: { id: '12', code: 'T12' },
          user: { sub: `driver|${driverId}`, [userTokenClaims.dovra]: { driverId } },
          linkTime: timeOf(linkedAt),
        },
        questionPath: { loadingState: questionPathLoadingStates.actionsReady },
      });
      await app.BFFClient.setUserId(driverId);
      await DriverActivityLoaderHelper.setVehicleLinkState('not_linked');
      await DriverActivityLoaderHelper.setVehicleLinkState('linked');
    },
  };
}

let id = 0;
const timeOf = (time: string) => Date.parse(`2026-03-02T${time}Z`);

/** What the office has been told: when which action began. */
const activities = () =>
  services.switches.arrived
    .filter(({ url }) => url === '/v1/actions')
    .map(({ body }) => body as { actionId: string; creationTimestamp: string })
    .map(({ actionId, creationTimestamp }) => `${creationTimestamp.slice(11, 19)} ${actionId}`);

it('two drivers and one truck: each shift ends, begins in its own time and has its own drive', async () => {
  const { app, drive, beginShift } = await startFollowing();
  services.switches.arrived = [];
  const { signOutBecause } = await import('@/signin/signout/signOutBecause');

  await beginShift('08:00:00', 1001);
  await drive('08:10:00', 15, 52.1);
  await drive('08:10:30', 80, 52.11);
  vi.setSystemTime(timeOf('09:00:00'));
  await app.store.dispatch(signOutBecause('location_off', false));

  await beginShift('09:05:00', 1002);
  await drive('09:05:10', 0, 52, timeOf('09:05:10') - 12 * 3_600_000);
  await drive('09:06:00', 80, 52.5);
  await drive('09:06:02', 80, 52.51);

  await vi.waitFor(() =>
    expect(activities()).toEqual([
      '08:00:00 20',
      '08:00:00 2',
      '08:10:00 1',
      '09:00:00 23',
      '09:00:00 4',
      '09:05:00 20',
      // Once more with its place.
      '09:05:00 2',
      '09:05:00 2',
      '09:06:00 1',
    ]),
  );
});

it('a driver who takes over a moving truck drives, and did not stand still after that', async () => {
  const { drive, beginShift } = await startFollowing();
  services.switches.arrived = [];
  await beginShift('09:05:00', 1002, '09:05:02');
  // The phone begins with where it was a moment ago.
  await drive('09:05:03', 80, 52.5, timeOf('09:04:59'));
  await drive('09:05:05', 80, 52.501);
  await vi.waitFor(() => expect(activities()).toEqual(['09:05:00 20', '09:05:02 2', '09:05:02 1']));
});

it('a stop begins where it began, also when the system ends the app before it is known for one', async () => {
  const { app, drive, beginShift } = await startFollowing();
  services.switches.arrived = [];
  await beginShift('08:00:00', 1001);
  await drive('08:10:00', 15, 52.1);
  await drive('08:10:30', 80, 52.11);
  await drive('08:30:00', 0, 52.2);
  await drive('08:30:50', 0, 52.2);
  await app.kill();

  const next = await startFollowing();
  await next.drive('08:31:10', 0, 52.2);
  await next.app.kill();
  expect(activities().at(-1)).toBe('08:30:00 2');
});
