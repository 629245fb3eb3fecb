const listeners = new Set<(token: string) => void>();

/** For tests: the push service gives the device an address. */
export function givePushToken(token: string): void {
  for (const listener of [...listeners]) listener(token);
}

export function onPushToken(
  listener: (token: string) => void,
  _onError: (error: unknown) => void,
): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
