import { Listeners } from '../Listeners';

const listeners = new Listeners<string>();

/** For tests: the push service gives the device an address. */
export function givePushToken(token: string): void {
  listeners.tell(token);
}

export function onPushToken(
  listener: (token: string) => void,
  _onError: (error: unknown) => void,
): () => void {
  return listeners.add(listener);
}
