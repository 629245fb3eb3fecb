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

/** Asks the backend for the driver's preferences. Resolves when the request is on its way. */
export async function requestPreferences(): Promise<void> {
  // A sign-in that was interrupted goes on right at the start of the app, before requests can be sent.
  await whenReady();
  const session = currentSession();
  const unsent = await getUnsentPreferences().catch(() => undefined);
  if (session === currentSession()) await settingSender(getSettingConfiguration, undefined, { unsent });
}

/** The driver's choices that still wait in the queue, possibly since before his last sign-out. */
async function getUnsentPreferences(): Promise<DriverPreferences['driverPreferences'] | undefined> {
  if (!(await BFFClient.isWaiting(updateLanguage))) return undefined;
  const newest = (await BFFClient.getAllMessages()).findLast(({ type }) => type === updateLanguage);
  return newest?.requestBody
    ? (JSON.parse(newest.requestBody) as DriverPreferences).driverPreferences
    : undefined;
}

/**
 * Changes a part of the driver's preferences. The backend takes only the whole record, so each change is based on the
 * last one, even while that is still on its way.
 */
export function sendPreferences(change: Partial<DriverPreferences['driverPreferences']>): void {
  void settingSender(updateLanguage, keepPreferences(change));
}

/**
 * Adds a change to the stored record without sending it. Enough for a change that comes from the backend, which the
 * next record would otherwise undo.
 */
export function keepPreferences(change: Partial<DriverPreferences['driverPreferences']>): DriverPreferences {
  const { preferenceRequestContent: record } = store.getState().serviceTimesData;
  const changed = { ...record, driverPreferences: { ...record.driverPreferences, ...change } };
  store.dispatch(serviceTimesActions.setPreferenceRequestContent(changed));
  return changed;
}

/** The body with the driver's present preferences: the request may leave the queue late, or after a newer one. */
export function withNewestPreferences({ body = '' }: BffMessage): string {
  const { preferenceRequestContent: record } = store.getState().serviceTimesData;
  const isOfSameDriver = (JSON.parse(body) as DriverPreferences).driverId === record.driverId;
  return isOfSameDriver ? JSON.stringify(record) : body;
}

/** Sets the language of a fleet driver, on this device and all others. */
export function chooseFleetLanguage(code: string): void {
  onLanguageSelected(getCurrentLanguage(code) ?? {});
  sendPreferences({ profile: { driverLanguage: code } });
}
