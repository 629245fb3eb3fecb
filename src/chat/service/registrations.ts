/**
 * The users of this device who are registered with the chat service. The pushes for all of them come to this device.
 */
import { takeTurns } from '@/core/utils/promises';
import { getSecret, removeSecret, setSecret } from '@/platform/storage/secureStore';
import { logOutcome } from '../chatLog';
import type { ChatResult } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { StatusCode } from '../state/chatCodes';

interface Registration {
  userId: string;
  /** Empty if the service has never given one. */
  token: string;
  /** The address to which the service sends the user's pushes. */
  pushAddress?: string;
}

const entry = 'MF_REGISTRATIONS';
const inTurn = takeTurns();

const read = async (): Promise<Registration[]> => JSON.parse((await getSecret(entry)) ?? '[]');

const change = (next: (all: Registration[]) => Registration[]): Promise<void> =>
  inTurn(async () => {
    const all = next(await read());
    await (all.length > 0 ? setSecret(entry, JSON.stringify(all)) : removeSecret(entry));
  });

const findIn = (all: readonly Registration[], userId: string) => all.find((one) => one.userId === userId);

/** Notes what is new about the user's registration. The rest stays. */
export const noteRegistration = (
  userId: string,
  news: Partial<Omit<Registration, 'userId'>>,
): Promise<void> =>
  change((all) => [
    ...all.filter((other) => other.userId !== userId),
    { token: '', ...findIn(all, userId), userId, ...news },
  ]);

export const registeredPushAddress = async (userId: string): Promise<string | undefined> =>
  findIn(await inTurn(read), userId)?.pushAddress;

/**
 * Signs out the user with this token. Without an answer the user stays registered here, and `signOutOthers` tries
 * again.
 */
export async function sdkLogout(token: string): Promise<ChatResult> {
  const result = await chatClient().logout(token);
  logOutcome('Logout', result);
  if (result.statusCode !== StatusCode.ERROR) await change((all) => all.filter((one) => one.token !== token));
  return result;
}

/**
 * Signs out the users who left while the service was out of reach. A sign-out closes the connection, so this stops as
 * soon as `isWanted` tells that somebody else has signed in.
 */
export async function signOutOthers(userId: string, isWanted: () => boolean): Promise<void> {
  for (const other of await inTurn(read)) {
    if (!isWanted()) return;
    if (other.userId === userId) continue;
    const { statusCode } = await sdkLogout(other.token);
    if (statusCode === StatusCode.ERROR) return;
  }
}
