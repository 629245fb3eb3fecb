import { openLink } from './links';

/** No page can start the apps of its device, but Google's navigation has a site that takes its destination. */
export async function startThirdPartyActivity(
  extrasJson: string | undefined,
  packageName: string | undefined,
  _action: string | undefined,
): Promise<void> {
  const destination = /"google\.navigation:q=([-\d.]+, ?[-\d.]+)/.exec(extrasJson ?? '')?.[1];
  if (!destination) throw new Error(`Nothing here starts ${packageName}`);
  await openLink(`https://www.google.com/maps/dir/?api=1&travelmode=driving&destination=${destination}`);
}
