/** For tests: the pages that were opened, and the address to which they lead back. */
export const authorizationBrowser: { shown: string[]; leadsTo?: string } = { shown: [] };

export async function openAuthorizationPage(
  address: string,
  _returnAddress: string,
): Promise<string | undefined> {
  authorizationBrowser.shown.push(address);
  return authorizationBrowser.leadsTo;
}
