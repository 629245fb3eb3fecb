/** No push service is set up for pages. The window's event `pushToken` stands in, with the token as its detail. */
export function onPushToken(
  listener: (token: string) => void,
  _onError: (error: unknown) => void,
): () => void {
  const hear = (event: Event) => listener((event as CustomEvent<string>).detail);
  window.addEventListener('pushToken', hear);
  return () => window.removeEventListener('pushToken', hear);
}
