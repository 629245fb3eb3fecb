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
 * An iPhone keeps the secrets of an app that is deleted, and can hand the app's data, but never its secrets, to another
 * phone. So both bear the mark of the installation that they belong to. Data of another phone goes before anything of
 * it is used: its driver works on there, and would report everything that waits himself.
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
