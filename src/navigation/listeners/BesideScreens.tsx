import { useEffect } from 'react';
import { DriverActivityLoader } from '@/activities/DriverActivityLoader';
import { DriveStateHandler } from '@/activities/drivestate/DriveStateHandler';
import { MessagingV2Loader } from '@/chat/MessagingV2Loader';
import { ConfigurationLoader } from '@/core/configuration/ConfigurationLoader';
import { ScheduleCleaner } from '@/planning/schedule/ScheduleCleaner';
import { PlanningCleaner } from '@/planning/screens/PlanningUpkeep';
import { platformKind } from '@/platform/device/platformKind';
import { loadMapWhenIdle } from '@/platform/map/mapCode';
import { gesturesOnDemand } from '@/settings/screens/gesturesOnDemand';
import { PubnubChannelSubscriber } from '../incoming/PubnubChannelSubscriber';
import { NotificationHandler } from '../incoming/push/NotificationHandler';
import { SignoutQueueDialog } from '../signout/SignoutQueueDialog';
import { startApp } from '../start/startApp';
import { useIsDrawn, useIsStartOver } from '../start/useIsStartOver';
import { AppStateListenerForPermissions } from './AppStateListenerForPermissions';
import { IosPushNotificationSetup } from './IosPushNotificationSetup';
import { KeyboardHelper } from './KeyboardHelper';
import { SessionFollower } from './SessionFollower';
import { TimezoneCheckListener } from './TimezoneCheckListener';

/** Components that run as long as the app is open, on every screen. The first screen does not wait for them. */
export function BesideScreens() {
  return useIsDrawn() && <Listeners />;
}

function Listeners() {
  useEffect(startApp, []);
  useEffect(() => NotificationHandler.init(), []);
  useEffect(loadMapWhenIdle, []);
  const isStartOver = useIsStartOver();
  useEffect(() => {
    if (isStartOver) void gesturesOnDemand.load();
  }, [isStartOver]);
  return (
    <>
      <SessionFollower />
      <SignoutQueueDialog />
      <AppStateListenerForPermissions />
      <KeyboardHelper />
      {isStartOver && <TimezoneCheckListener />}
      {isStartOver && <PubnubChannelSubscriber />}
      <DriverActivityLoader />
      <DriveStateHandler />
      <PlanningCleaner />
      <ScheduleCleaner />
      <MessagingV2Loader />
      <ConfigurationLoader />
      {platformKind() === 'ios' && <IosPushNotificationSetup />}
    </>
  );
}
