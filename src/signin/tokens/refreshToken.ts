import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { takeTurns } from '@/core/utils/promises';
import { getSecret, removeSecret, setSecret } from '@/platform/storage/secureStore';

/** The refresh token of the running session, and that of a former session whose unlink is still to be sent. */
const entries = { session: 'refreshToken', pendingUnlink: 'pendingUnlinkRefreshToken' } as const;

/** Reads, writes and removals take turns: a refresh token can be used only once, so nobody may read an old one. */
const inTurn = takeTurns();

export const getRefreshToken = (): Promise<string | undefined> => inTurn(() => getSecret(entries.session));

let isNew = false;

/** Whether the driver has signed in since the app was started: such a session needs no renewal yet. */
export const isSessionNew = (): boolean => isNew;

export const saveRefreshToken = (refreshToken: string): Promise<void> => {
  isNew = true;
  return inTurn(async () => {
    await setSecret(entries.session, refreshToken);
    logger.debug(LogFeatures.LOGIN, 'Auth0Actions | keychain success');
  });
};

export const clearRefreshToken = (): Promise<void> => inTurn(() => removeSecret(entries.session));

/**
 * Replaces the used token by the new one wherever it is still stored. A token that was removed meanwhile stays removed,
 * and a session that has ended gets none.
 */
export const replaceRefreshToken = (used: string, next: string, isSessionOver: boolean): Promise<void> =>
  inTurn(async () => {
    for (const entry of isSessionOver ? [entries.pendingUnlink] : Object.values(entries)) {
      if ((await getSecret(entry)) === used) await setSecret(entry, next);
    }
  });

/** Keeps the session's token for the pending unlink, where no later sign-in or sign-out touches it. */
export const keepRefreshTokenForUnlink = (): Promise<void> =>
  inTurn(async () => {
    const refreshToken = await getSecret(entries.session);
    if (refreshToken) await setSecret(entries.pendingUnlink, refreshToken);
    await removeSecret(entries.session);
  });

/** The token for the pending unlink. `requestRenewal` takes it, and stores the next one in the same place. */
export const getUnlinkRefreshToken = (): Promise<string | undefined> =>
  inTurn(() => getSecret(entries.pendingUnlink));

export const clearUnlinkRefreshToken = (): Promise<void> => inTurn(() => removeSecret(entries.pendingUnlink));
