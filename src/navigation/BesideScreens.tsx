import { useEffect } from 'react';
import { DriverActivityLoader } from '../activities/DriverActivityLoader';
import { DriveStateHandler } from '../activities/drivestate/DriveStateHandler';
import { ConfigurationLoader } from '../core/configuration/ConfigurationLoader';
import { featureDuties } from '../core/featureDuties';
import { platformKind } from '../platform/platformKind';
import { AppStateListenerForPermissions } from './AppStateListenerForPermissions';
import { IosPushNotificationSetup } from './IosPushNotificationSetup';
import { KeyboardHelper } from './KeyboardHelper';
import { SessionFollower } from './SessionFollower';
import { startApp } from './startApp';
import { TimezoneCheckListener } from './TimezoneCheckListener';
import { tryStep } from './tryStep';

/** What runs as long as the app is open, whichever screen is on view. No first screen waits for it. */
export function BesideScreens() {
  useEffect(startApp, []);
  return (
    <>
      <SessionFollower />
      <AppStateListenerForPermissions />
      <KeyboardHelper />
      <TimezoneCheckListener />
      <DriverActivityLoader />
      <DriveStateHandler />
      <ConfigurationLoader requestPreferences={requestPreferences} />
      {platformKind() === 'ios' && <IosPushNotificationSetup />}
    </>
  );
}

function requestPreferences(): void {
  void tryStep('preferences', () => featureDuties.requestPreferences?.());
}
