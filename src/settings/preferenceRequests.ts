import { BFFClient } from '@/core/bff/BFFClient';
import type { BffMessage } from '@/core/bff/BffMessage';
import { whenReady } from '@/core/bff/whenReady';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { store } from '@/core/store/store';
import serviceTimesActions from '@/servicetimes/state/serviceTimesActions';
import { currentSession } from '@/signin/currentSession';
import type { DriverPreferences } from './data/DriverPreferences';
import { SettingMessageTypes } from './data/SettingMessageTypes';
import { settingSender } from './data/settingSender';
import { getCurrentLanguage } from './languageObject';

const { getSettingConfiguration, updateLanguage } = SettingMessageTypes;

/** Asks the backend for the driver's preferences; resolves when the request is on its way. */
export async function requestPreferences(): Promise<void> {
  // A sign-in that was cut off goes on as soon as the app starts, and then no request can go out yet.
  await whenReady();
  const session = currentSession();
  const unsent = await getUnsentPreferences().catch(() => undefined);
  if (session === currentSession()) await settingSender(getSettingConfiguration, undefined, { unsent });
}

/** What the driver has chosen and the backend does not know yet. It may have waited since before his last sign-out. */
async function getUnsentPreferences(): Promise<DriverPreferences['driverPreferences'] | undefined> {
  if (!(await BFFClient.isWaiting(updateLanguage))) return undefined;
  const newest = (await BFFClient.getAllMessages()).findLast(({ type }) => type === updateLanguage);
  return newest?.requestBody
    ? (JSON.parse(newest.requestBody) as DriverPreferences).driverPreferences
    : undefined;
}

/**
 * Changes one part of the driver's preferences. The backend wants the record whole, so each change starts from the
 * one before, also while that is still on its way.
 */
export function sendPreferences(change: Partial<DriverPreferences['driverPreferences']>): void {
  void settingSender(updateLanguage, keepPreferences(change));
}

/** Keeps a change for the next record that is sent, which would otherwise turn back what the backend has changed itself. */
export function keepPreferences(change: Partial<DriverPreferences['driverPreferences']>): DriverPreferences {
  const { preferenceRequestContent: record } = store.getState().serviceTimesData;
  const changed = { ...record, driverPreferences: { ...record.driverPreferences, ...change } };
  store.dispatch(serviceTimesActions.setPreferenceRequestContent(changed));
  return changed;
}

/** A change may leave the queue late, or after a newer one. What the driver has now is what counts. */
export function withNewestPreferences({ body = '' }: BffMessage): string {
  const { preferenceRequestContent: record } = store.getState().serviceTimesData;
  const isOfSameDriver = (JSON.parse(body) as DriverPreferences).driverId === record.driverId;
  return isOfSameDriver ? JSON.stringify(record) : body;
}

/** The language of a driver of the fleet platform, here and on every other device. */
export function chooseFleetLanguage(code: string): void {
  onLanguageSelected(getCurrentLanguage(code) ?? {});
  sendPreferences({ profile: { driverLanguage: code } });
}
