import { requireOptionalNativeModule } from 'expo';

/** Android only: `modules/outside-apps`. */
interface OutsideApps {
  start(
    action: string | null,
    packageName: string | null,
    link: string | null,
    extrasJson: string,
  ): Promise<void>;
}

/**
 * Starts another app. Rejects when the device has none that fits. The extras are an object, or a list of `name` and
 * `value`; "URI" is the link that the app should open. Without an action and a link, the app is just opened.
 */
export async function startThirdPartyActivity(
  extrasJson: string | undefined,
  packageName: string | undefined,
  action: string | undefined,
): Promise<void> {
  const outsideApps = requireOptionalNativeModule<OutsideApps>('OutsideApps');
  if (!outsideApps) throw new Error(`Nothing here starts ${packageName}`);
  const { URI, ...extras } = readExtras(extrasJson);
  const link = URI ? String(URI) : null;
  const wanted = action || (link && 'android.intent.action.VIEW');
  await outsideApps.start(wanted, packageName || null, link, JSON.stringify(extras));
}

function readExtras(json: string | undefined): Record<string, unknown> {
  const extras = json ? JSON.parse(json) : undefined;
  if (Array.isArray(extras)) return Object.fromEntries(extras.map(({ name, value }) => [name, value]));
  return typeof extras === 'object' ? { ...extras } : {};
}
