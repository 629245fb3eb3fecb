import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { takeTurns } from '@/core/utils/promises';
import { getSecret, removeSecret, setSecret } from '@/platform/storage/secureStore';

/** The token of the running session, and the one that a sign-out put aside for an unlink that is still to be sent. */
const entries = { session: 'refreshToken', pendingUnlink: 'pendingUnlinkRefreshToken' } as const;

/** A refresh token serves once, so each read has to follow the writes and removals that were asked for before it. */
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
 * Puts the new token wherever the used one still lies. A token that was removed meanwhile stays removed, and a
 * session that has ended gets none.
 */
export const replaceRefreshToken = (used: string, next: string, isSessionOver: boolean): Promise<void> =>
  inTurn(async () => {
    for (const entry of isSessionOver ? [entries.pendingUnlink] : Object.values(entries)) {
      if ((await getSecret(entry)) === used) await setSecret(entry, next);
    }
  });

/** Moves the session's token to the pending unlink, where no later sign-in or sign-out touches it. */
export const keepRefreshTokenForUnlink = (): Promise<void> =>
  inTurn(async () => {
    const refreshToken = await getSecret(entries.session);
    if (refreshToken) await setSecret(entries.pendingUnlink, refreshToken);
    await removeSecret(entries.session);
  });

/** To be renewed with `requestRenewal`, which keeps the token that comes back in the same place. */
export const getUnlinkRefreshToken = (): Promise<string | undefined> =>
  inTurn(() => getSecret(entries.pendingUnlink));

export const clearUnlinkRefreshToken = (): Promise<void> => inTurn(() => removeSecret(entries.pendingUnlink));
