/*
 * Routes one event from the chat connection to the feature that handles it. An event whose detail
 * belongs to another driver is dropped first. Two switches then run in turn, the first over the
 * detail's `detailType`, the second over the event's own name. Every case returns its handler's
 * result, so at most one handler runs, and an event that matches neither switch is only logged.
 */
import { handleDriveStateChangedNotification } from '@/activities/drivestate/handleDriveStateChangedNotification';
import {
  pushEventForActivityChanged,
  pushEventForActivityUpdate,
  pushEventForPosition,
} from '@/activities/history/historyEvents';
import type { ChatEvent } from '@/chat/state/serviceTypes';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { isForAnotherDriver } from '@/core/realtime/data/eventChecks';
import { handleComUnitStatusEvent } from '@/core/realtime/data/handleComUnitStatusEvent';
import { RealTimeNotificationType as types } from '@/core/realtime/data/RealTimeEventData';
import type { LegEvent } from '@/planning/schedule/data/scheduleRecords';
import { updateLeg } from '@/planning/schedule/updateLeg';
import { handleLinkingEvents } from '@/vehiclelink/events/handleLinkingEvents';
import { handleRealtimeLanguageUpdate } from './realtimeEventsHandler';

/** Brings an event that has come over the chat's connection to its feature. The kind in its detail goes before its name. */
export async function handleFleetEvent(event: ChatEvent): Promise<void> {
  // An event without detail goes on with an empty object, so `detailType` is undefined and the
  // choice falls to the event's name.
  const data = event.detail ?? {};
  if (isForAnotherDriver(data)) return;
  switch (data.detailType) {
    case types.TRIP_UPDATED:
    case types.TRIP_CREATED:
    case types.TRIP_DELETED:
      return updateLeg(event as LegEvent);
    case types.COM_UNIT_STATUS:
      return handleComUnitStatusEvent(data);
  }
  // Reached only when `detailType` matched no case above, so trip and unit status events leave no
  // line here.
  logger.info(LogFeatures.PUSH_NOTIFICATION, 'callbacks | messageListener | ', event.name ?? 'chatStatus');
  switch (event.name) {
    case types.ACTIVITY_CHANGED:
      return pushEventForActivityChanged({ data });
    case types.ACTIVITY_UPDATE:
      return pushEventForActivityUpdate({ data });
    case types.POSITION:
      return pushEventForPosition({ data });
    case appConstants.eventType.linkingEvents:
    case appConstants.eventType.linkEventsV2:
      return handleLinkingEvents(event);
    case types.LANGUAGE:
      return handleRealtimeLanguageUpdate(data);
    case types.DRIVE_STATE_CHANGED:
      return handleDriveStateChangedNotification({ data });
  }
}
