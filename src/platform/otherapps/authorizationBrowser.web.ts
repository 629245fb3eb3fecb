/** The identity provider leads back to the app on a phone, and not to a page. */
export async function openAuthorizationPage(
  _address: string,
  _returnAddress: string,
): Promise<string | undefined> {
  throw new Error('A browser cannot sign in with another account');
}
