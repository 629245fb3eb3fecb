import { beforeEach, describe, expect, it, vi } from 'vitest';
import { HttpResponse } from '@/core/bff/HttpResponse';
import { logger } from '@/core/logging/logger';
import { resetStore } from '@/core/store/testing/resetStore';
import type { ConfigState } from '../state/ConfigState';
import { barcodeValidationHelper } from './barcodeValidationHelper';
import { ConfigurationReceiver, type VehicleMessage } from './ConfigurationReceiver';

const receiver = new ConfigurationReceiver();
let config: () => ConfigState;
let start: ConfigState;

beforeEach(() => {
  const store = resetStore();
  config = () => store.getState().config;
  start = config();
});

describe('option strings', () => {
  it.each([
    [
      '1;0;1;0;0;2;0;0;1',
      ['Available', 'Available', 'AvailableActivitiesAndRegistrations', 'AvailableViaCamScanner'],
    ],
    ['1;0;1', ['Available', 'Available', 'AvailableActivitiesAndRegistrations', 'NotAvailable']],
    [' 1x;;9;;;+1;;;-1', ['Available', undefined, 'AvailableActivitiesOnly', undefined]],
    ['', [undefined, 'Available', 'AvailableActivitiesAndRegistrations', 'NotAvailable']],
  ])('name what is there at work: %s', (text, expected) => {
    const atWork = receiver.mapAtWork(text, start);
    expect([
      atWork?.textMessaging,
      atWork?.planning,
      atWork?.unplannedActivities,
      atWork?.docScanner,
    ]).toEqual(expected);
    expect(atWork?.serviceTimes).toBe('NotAvailable');
  });

  it('give the general group its defaults where they are too short', () => {
    expect(receiver.mapGeneral('0;18;0;0;0;0;0;0;1', start)).toMatchObject({
      unSupportedBarcodeTypes: [],
      communicationRetry: 'Available',
      docBrowser: 'NotAvailable',
      securePlanningViaOrder: 1,
      clearStorageEnabled: 'Available',
      closeByDriving: 'Available',
      eventSound: 'NoBeep',
    });
    expect(receiver.mapGeneral('0;18;0;0;0;0;0;0;1;3;1;0;1;0;0;0', start)).toMatchObject({
      unSupportedBarcodeTypes: ['UPC_A', 'UPC_E'],
      communicationRetry: undefined,
      docBrowser: 'Available',
      securePlanningViaOrder: 0,
      clearStorageEnabled: 'NotAvailable',
    });
  });

  it.each([
    ['0;18;0;0;0;0;0;0;1', 180, 'Enabled'],
    ['0;0;0;0;0;0;0;0;0', 0, 'Disabled'],
    ['0', 180, 'Disabled'],
    ['0;', undefined, 'Disabled'],
  ])('set when the driver is asked again: %s', (text, seconds, closeQpWhenDriving) => {
    expect(receiver.mapQuestionPath(text, start, undefined)).toEqual({
      minutesToRetryEntryFeedbackCalls: 10,
      mileagePopup: undefined,
      whatHappensRepeatIntervalInSec: seconds,
      closeQpWhenDriving,
    });
  });

  it('read scans and pallets by their own rules', () => {
    expect(receiver.mapScan('1;1;0;1;0')).toMatchObject({
      scanNfc: 'NotAvailable',
      numberOfLines: 'OnlyTitle',
    });
    const lines = ['3', '5', '0', ''].map((field) => receiver.mapScan(`1;1;0;1;0;1;${field}`)?.numberOfLines);
    expect(lines).toEqual(['TitleWithTwoLine', 'OnlyTitle', 'OnlyTitle', 'OnlyTitle']);
    const lengths = ['', ';5', ';6'].map((end) => receiver.mapPallet(`2;0;2;0${end}`)?.maxInputLength);
    expect(lengths).toEqual(['size_3', 'size_5', undefined]);
    expect(receiver.mapPallet('1;1')).toMatchObject({ search: 'Unload', scan: 'Unload', amount: undefined });
  });

  it('turn a mask into barcode kinds, unless a part of it is unknown', () => {
    expect(barcodeValidationHelper(8193)).toEqual(['AZTEC', 'UPC_E']);
    for (const mask of [0, 16384, 3.5, -1, '', 'x']) expect(barcodeValidationHelper(mask)).toEqual([]);
  });
});

describe('a real-time message', () => {
  function receive(message: VehicleMessage['Message']): void {
    receiver.parsePubNubMessage({ Type: 'Settings', Message: message });
  }

  it('changes only its own groups, and removes the navigation app when it names none', () => {
    receive({ FeaturesConfig: { MileagePopup: 2 } });
    expect(config()).toEqual({
      ...start,
      questionPath: { ...start.questionPath, mileagePopup: 'ShowPopupWithMileageQuestionForEachActivity' },
      planning: { ...start.planning, navigationApp: { ...start.planning.navigationApp, action: -1 } },
    });
  });

  it('names the navigation app in the order of its elements', () => {
    const xml =
      '<?xml version="1.0"?><App><A>Way &amp; Go</A><B><![CDATA[go:a&b]]></B><C>com.way</C><D>VIEW</D></App>';
    receive({ TechnicalConfig: { Navigation: xml } });
    expect(config().planning.navigationApp).toEqual({
      name: 'Way & Go',
      uri: 'go:a&b',
      package: 'com.way',
      action: 'VIEW',
    });
  });

  it.each(['<App><A>Way</A></App>', 'no XML', '<App><A></App>'])(
    'with a broken navigation app is logged and changes nothing: %s',
    (Navigation) => {
      const error = vi.spyOn(logger, 'error');
      receive({ FunctionalConfig: { UsageAtWork: '1;0;0' }, TechnicalConfig: { Navigation } });
      expect(config()).toBe(start);
      expect(error.mock.calls[0]?.[1]).toBe(
        'ConfigurationReceiver | exception while parsing pubnub response, exception: ',
      );
    },
  );
});

describe('an answer', () => {
  const names = ['UsageAtWork', 'General', 'Pallet', 'Picture', 'Process', 'Scan', 'Signature'];
  const records = Object.fromEntries([
    ...names.map((name) => [`krPlyxFunctionalConfigurationSetting_${name}`, {}]),
    ['krSmartFeaturesSetting_MileagePopup', { expected: '2' }],
    ['krPlyxTechnicalConfigurationSetting_Navigation', { expected: null }],
  ]);

  function answer(json: unknown): void {
    receiver.parseMessage('GET_CONFIG_SETTINGS', new HttpResponse(200, json));
  }

  it('without the general options leaves the mileage popup as it was', () => {
    answer({ data: [records] });
    expect(config().questionPath).toEqual(start.questionPath);
    expect(config().planning.navigationApp.action).toBe(-1);
  });

  it('with a setting that is no text changes the others', () => {
    const warn = vi.spyOn(logger, 'warn');
    const [General, UsageAtWork, Scan] = [{ expected: { a: 1 } }, { expected: 1 }, { expected: '0;9;x' }];
    const changed = Object.entries({ General, UsageAtWork, Scan }).map(([name, record]) => [
      `krPlyxFunctionalConfigurationSetting_${name}`,
      record,
    ]);
    answer({ data: [{ ...records, ...Object.fromEntries(changed) }] });
    expect(config().general).toEqual(start.general);
    expect(config().atWork.textMessaging).toBe('Available');
    expect(config().planning.scan.jobOverviewScanButton).toBe('NotAvailable');
    expect(warn.mock.calls.map(([, text]) => text)).toEqual([
      'ConfigurationReceiver | the setting general is no text: ',
      'ConfigurationReceiver | no option for productOverviewScanButton: "9"',
      'ConfigurationReceiver | no option for manualCheckOff: "x"',
    ]);
  });

  it('that lacks a setting is logged and changes nothing', () => {
    const error = vi.spyOn(logger, 'error');
    const { krSmartFeaturesSetting_MileagePopup: _, ...incomplete } = records;
    const broken = [{ data: [incomplete] }, { data: [] }, {}, undefined];
    for (const json of broken) answer(json);
    expect(config()).toBe(start);
    expect(error).toHaveBeenCalledTimes(broken.length);
  });
});
