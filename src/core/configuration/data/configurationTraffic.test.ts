/*
 * Runs the sender, the receiver and the BFF client together against started services, and checks
 * the outcome in the store, the log files and the requests that arrived. The services start once
 * for all tests, and the switches control and record their answers. Before each test the switches
 * are reset and vehicle 34 is linked again, but the configuration in the store carries over from
 * one test to the next.
 */
import { gunzipSync } from 'node:zlib';
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { startConnectedServices } from '@/core/bff/testing/startConnectedServices';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { getLogFilesByType } from '@/core/logging/logFiles';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import type { RunningServices } from '~/services/startServices';
import { ConfigurationReceiver } from './ConfigurationReceiver';
import { ConfigurationSender } from './ConfigurationSender';

const receiver = new ConfigurationReceiver();
let services: RunningServices;

beforeAll(async () => {
  const user = { sub: 'auth0|jan', [userTokenClaims.dovra]: { driverId: 1001 } };
  setSlices(store, { auth: { user }, language: { language: 'nl' } });
  services = await startConnectedServices({ store, receiver, queued: 'GET_CONFIG_SETTINGS' });
  logger.init();
});
afterAll(() => services.stop());

beforeEach(() => {
  // The tests count arrived requests from zero and address them by index, so those of an earlier
  // test must be gone.
  services.switches.reset();
  // Some tests link another vehicle or none, which would otherwise leak into the next one.
  setSlices(store, { auth: { vehicle: { id: 34 } } });
});

it('brings the settings of the linked vehicle into the configuration', async () => {
  const request = { vehicleId: 34, deviceType: 'KR-PLYX-SOLO' };
  await ConfigurationSender('GET_CONFIG_SETTINGS', request);
  // The sender resolves before the answer is there, so the test polls the store until the settings
  // show up.
  await vi.waitFor(() => expect(store.getState().config.atWork.textMessaging).toBe('Available'));

  const { atWork, general, planning, questionPath } = store.getState().config;
  expect(atWork).toMatchObject({ docScanner: 'AvailableViaCamScanner', serviceTimes: 'NotAvailable' });
  expect(general).toMatchObject({ eventUI: 'Popup', textToSpeech: 'Available', securePlanningViaOrder: 0 });
  // The 180 seconds stand for 18 steps of ten. The general text does not supply
  // minutesToRetryEntryFeedbackCalls: it survives because the stored group is spread first.
  expect(questionPath).toEqual({
    closeQpWhenDriving: 'Enabled',
    mileagePopup: 'ShowPopupWithMileageQuestionForEachActivity',
    minutesToRetryEntryFeedbackCalls: 10,
    whatHappensRepeatIntervalInSec: 180,
  });
  expect(planning.scan).toMatchObject({
    unplannedProduct: 'NotAllowedWithConfirmation',
    numberOfLines: 'TitleWithTwoLine',
  });
  expect(planning.pallet.maxInputLength).toBe('size_4');
  expect(planning.navigationApp.action).toBe(-1);
  expect(services.switches.arrived).toMatchObject([
    { method: 'GET', url: '/v1/drivers/me/settings?vehicleId=34&deviceType=KR-PLYX-SOLO' },
  ]);
});

it('leaves the configuration alone when the settings of an earlier vehicle come late', async () => {
  const request = (vehicleId: number) =>
    ConfigurationSender('GET_CONFIG_SETTINGS', { vehicleId, deviceType: 'KR-PLYX-SOLO' });
  // The hold must be in place before the request leaves, or the answer could arrive while vehicle
  // 34 is still linked.
  const release = services.switches.holdAnswers({ path: '/v1/drivers/me/settings' });
  const { config } = store.getState();
  await request(34);
  // Only once the request has reached the service is the vehicle changed, so that the answer is
  // really late.
  await vi.waitFor(() => expect(services.switches.arrived).toHaveLength(1));
  setSlices(store, { auth: { vehicle: { id: 56 } } });
  release();
  // An empty message queue shows that the late answer has been dealt with; checking the store
  // earlier would prove nothing.
  await vi.waitFor(async () => expect(await BFFClient.getAllMessages()).toHaveLength(0));
  // Compares identity, not content: the store must still hold the very same object.
  expect(store.getState().config).toBe(config);
});

it('uploads the log files that the backend asks for, and deletes only what it has accepted', async () => {
  const features = [LogFeatures.PLANNING, LogFeatures.MESSAGING];
  const countFiles = async () =>
    Promise.all(features.map(async (feature) => (await getLogFilesByType(feature)).length));
  for (const feature of features) logger.info(feature, 'First line');
  await vi.waitFor(async () => {
    // Each attempt writes further lines, until both features have exactly one file.
    for (const feature of features) logger.info(feature, 'Trip 7 has begun');
    expect(await countFiles()).toEqual([1, 1]);
  });

  // Fails a single upload. The first request takes this answer, and the second one is accepted.
  services.switches.answerWith({ path: '/v1/device/logfile', status: 500, times: 1 });
  // F_NONE goes along each time to show that an unknown code does not stop the one after it.
  const request = (code: string) =>
    receiver.parsePubNubMessage({ Type: 'LogfileRequest', Message: { FeatureTexts: ['F_NONE', code] } });
  request('F_TEXT');
  // Waiting here fixes the order of the uploads, so that the failure hits F_TEXT and not F_PLAN.
  await vi.waitFor(() => expect(services.switches.arrived).toHaveLength(1));
  request('F_PLAN');
  // The counts follow the order of features: the accepted planning file is gone, and the refused
  // messaging file is still there.
  await vi.waitFor(async () => expect(await countFiles()).toEqual([0, 1]));

  // Index 1 is the second upload, the one for F_PLAN.
  const { body } = services.switches.arrived[1] as { body: { file: string } };
  expect(body).toMatchObject({ vehicleId: '34', type: 'plyxsolo', feature: 'F_PLAN' });
  expect(gunzipSync(Buffer.from(body.file, 'base64')).toString()).toContain('Trip 7 has begun');
});

it('tells the backend about the device', async () => {
  await ConfigurationSender('SEND_DIAGNOSTICS_DATA');
  // The status is compared below, so the request must have been answered and not merely have
  // arrived.
  await vi.waitFor(() => expect(services.switches.arrived[0]?.answered).toBe(true));
  expect(services.switches.arrived).toMatchObject([
    {
      method: 'POST',
      url: '/v1/drivers/me/sensorsData',
      status: 200,
      body: {
        vehicleId: '34',
        sensorData: {
          plyxDeviceName: 'Testphone 1',
          batteryPercentage: 50,
          gpsState: 0,
          camScannerAppStatus: 1,
        },
      },
    },
  ]);
});

it('sends nothing without a vehicle, and no message of an unknown type', async () => {
  await expect(ConfigurationSender('SEND_PIZZA')).rejects.toThrow(
    'messageServiceSender | unknown message type provided: "SEND_PIZZA"',
  );
  setSlices(store, { auth: { vehicle: undefined } });
  await expect(ConfigurationSender('SEND_DIAGNOSTICS_DATA')).rejects.toThrow('no vehicle is linked');
  // Both calls fail while the message is being built, before the BFF client is involved, so there
  // is nothing to wait for.
  expect(services.switches.arrived).toEqual([]);
});
