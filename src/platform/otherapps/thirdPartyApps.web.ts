/** No page can start the apps of its device. */
export async function startThirdPartyActivity(
  _extrasJson: string | undefined,
  packageName: string | undefined,
  _action: string | undefined,
): Promise<void> {
  throw new Error(`Nothing here starts ${packageName}`);
}
