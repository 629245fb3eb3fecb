import { openLink } from './links';

/** A page cannot start other apps, but Google's navigation also has a website that takes a destination. */
export async function startThirdPartyActivity(
  extrasJson: string | undefined,
  packageName: string | undefined,
  _action: string | undefined,
): Promise<void> {
  const destination = /"google\.navigation:q=([-\d.]+, ?[-\d.]+)/.exec(extrasJson ?? '')?.[1];
  if (!destination) throw new Error(`Nothing here starts ${packageName}`);
  await openLink(`https://www.google.com/maps/dir/?api=1&travelmode=driving&destination=${destination}`);
}
