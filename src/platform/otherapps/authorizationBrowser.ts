import { openAuthSessionAsync } from 'expo-web-browser';

/**
 * Shows a sign-in page in the system's browser until it leads back to `returnAddress`. Resolves with the address
 * that it led to, or with nothing when the driver closed the browser.
 */
export async function openAuthorizationPage(
  address: string,
  returnAddress: string,
): Promise<string | undefined> {
  const result = await openAuthSessionAsync(address, returnAddress);
  return result.type === 'success' ? result.url : undefined;
}
