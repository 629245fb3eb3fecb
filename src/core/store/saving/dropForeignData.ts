import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { SecretStore } from './SavedState';

interface Installation {
  /** The marks, in places that nothing else clears. */
  readMark(): Promise<string | undefined>;
  writeMark(mark: string): Promise<void>;
  secrets: SecretStore & { clearSecrets(): Promise<void> };
  /** Whether a driver has worked with the app here. */
  hasData(): Promise<boolean>;
  clearData(): Promise<void>;
  newMark(): string;
}

const markEntry = 'installation';

/**
 * Deletes data and secrets of other installations before they are used. An iPhone keeps the secrets of a deleted app,
 * and can copy the app's data, but never its secrets, to another phone. So both have the mark of their installation.
 * Nothing is lost with copied data: their driver works on with the first phone, which sends his reports.
 */
export async function dropForeignData(installation: Installation): Promise<void> {
  const { secrets } = installation;
  const mark = await installation.readMark();
  if (mark && mark === (await secrets.getSecret(markEntry))) return;
  if (mark) {
    logger.warn(LogFeatures.GENERAL, 'dropForeignData | the data is from another phone');
    await installation.clearData();
  }
  if (mark || !(await installation.hasData())) await secrets.clearSecrets();
  const newMark = installation.newMark();
  await secrets.setSecret(markEntry, newMark);
  await installation.writeMark(newMark);
}
