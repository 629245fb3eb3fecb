/** No push service is set up for pages. */
export function onPushToken(
  _listener: (token: string) => void,
  _onError: (error: unknown) => void,
): () => void {
  return () => undefined;
}
