import { whenReady } from '@/core/bff/whenReady';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { store } from '@/core/store/store';
import serviceTimesActions from '@/servicetimes/state/serviceTimesActions';
import type { DriverPreferences } from './data/DriverPreferences';
import { SettingMessageTypes } from './data/SettingMessageTypes';
import { settingSender } from './data/settingSender';
import { getCurrentLanguage } from './languageObject';

/** Asks the backend for the driver's preferences; resolves when the request is on its way. */
export async function requestPreferences(): Promise<void> {
  // A sign-in that a closed app has interrupted goes on at the start.
  await whenReady();
  await settingSender(SettingMessageTypes.getSettingConfiguration);
}

/**
 * Changes one part of the driver's preferences. The backend wants the record whole, so each change starts from the
 * one before, also while that is still on its way.
 */
export function sendPreferences(change: Partial<DriverPreferences['driverPreferences']>): void {
  const { preferenceRequestContent: record } = store.getState().serviceTimesData;
  const changed = { ...record, driverPreferences: { ...record.driverPreferences, ...change } };
  void settingSender(SettingMessageTypes.updateLanguage, changed);
  store.dispatch(serviceTimesActions.setPreferenceRequestContent(changed));
}

/** The language of a driver of the fleet platform, here and on every other device. */
export function chooseFleetLanguage(code: string): void {
  onLanguageSelected(getCurrentLanguage(code) ?? {});
  sendPreferences({ profile: { driverLanguage: code } });
}
