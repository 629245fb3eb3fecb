import { openAuthSessionAsync } from 'expo-web-browser';

/**
 * Shows a sign-in page in the system's browser until it leads back to `returnAddress`. Resolves to the address with its
 * parameters, or to undefined when the driver has closed the browser.
 */
export async function openAuthorizationPage(
  address: string,
  returnAddress: string,
): Promise<string | undefined> {
  const result = await openAuthSessionAsync(address, returnAddress);
  return result.type === 'success' ? result.url : undefined;
}
