interface StartedApp {
  extrasJson?: string;
  packageName?: string;
  action?: string;
}

/** For tests: the installed apps, and the apps that were started. */
export const thirdPartyApps: { installed: string[]; started: StartedApp[] } = { installed: [], started: [] };

export async function startThirdPartyActivity(
  extrasJson: string | undefined,
  packageName: string | undefined,
  action: string | undefined,
): Promise<void> {
  if (!packageName || !thirdPartyApps.installed.includes(packageName)) {
    throw new Error(`Nothing here starts ${packageName}`);
  }
  thirdPartyApps.started.push({ extrasJson, packageName, action });
}
