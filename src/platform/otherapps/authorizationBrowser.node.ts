/** For tests: the pages that were shown, and where they led to. */
export const authorizationBrowser: { shown: string[]; leadsTo?: string } = { shown: [] };

export async function openAuthorizationPage(
  address: string,
  _returnAddress: string,
): Promise<string | undefined> {
  authorizationBrowser.shown.push(address);
  return authorizationBrowser.leadsTo;
}
