import { handleDriveStateChangedNotification } from '@/activities/drivestate/handleDriveStateChangedNotification';
import {
  pushEventForActivityChanged,
  pushEventForActivityUpdate,
  pushEventForPosition,
} from '@/activities/history/historyEvents';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { isForAnotherDriver } from '@/core/realtime/data/eventChecks';
import { handleComUnitStatusEvent } from '@/core/realtime/data/handleComUnitStatusEvent';
import {
  getEventDetails,
  type RealTimeEventData,
  type RealTimeEventPayload,
  RealTimeNotificationType,
  readEventPart,
} from '@/core/realtime/data/RealTimeEventData';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { failureText } from '@/core/utils/failures';
import { updateLeg } from '@/planning/schedule/updateLeg';
import { getCurrentLanguage } from '@/settings/languageObject';
import { keepPreferences } from '@/settings/preferenceRequests';
import { handleLinkingEvents } from '@/vehiclelink/events/handleLinkingEvents';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/** Brings an event of the fleet platform to the feature that it is for. Never rejects. */
export async function handleRealTimeEvents(event: RealTimeEventPayload): Promise<void> {
  const { data } = event;
  // Positions come all day long, and would push the other events out of the log.
  if (data.detailType !== RealTimeNotificationType.POSITION) logInfo(' RealTimeEvents  | ', event);
  if (isForAnotherDriver(data)) return;
  switch (data.detailType) {
    case RealTimeNotificationType.POSITION:
      return void pushEventForPosition(event);
    case RealTimeNotificationType.ACTIVITY_CHANGED:
      return void pushEventForActivityChanged(event);
    case RealTimeNotificationType.ACTIVITY_UPDATE:
      return void pushEventForActivityUpdate(event);
    case RealTimeNotificationType.LANGUAGE:
      return void handleRealtimeLanguageUpdate(data);
    case RealTimeNotificationType.TRIP_UPDATED:
    case RealTimeNotificationType.TRIP_CREATED:
    case RealTimeNotificationType.TRIP_DELETED:
      return handleTripEvent(data);
    case RealTimeNotificationType.COM_UNIT_STATUS:
      return handleComUnitStatusEvent(data);
    case RealTimeNotificationType.DRIVE_STATE_CHANGED:
      return handleDriveStateChangedNotification(event);
    default:
      return handleLinkingEvents(data);
  }
}

/** The driver has chosen another language on the fleet platform, or the office has for him. */
export async function handleRealtimeLanguageUpdate({ detail }: RealTimeEventData): Promise<void> {
  try {
    logInfo(' RealTimeEvents  | language | ');
    const { driverPreferences } = readEventPart<{
      driverPreferences: { profile: { driverLanguage: string } };
    }>(detail);
    const { driverLanguage } = driverPreferences.profile;
    const language = getCurrentLanguage(driverLanguage);
    if (!language) throw new Error(`The app does not speak ${driverLanguage}`);
    onLanguageSelected(language);
    keepPreferences({ profile: { driverLanguage } });
  } catch (error) {
    logInfo('RealTimeEvents | exception | handleRealtimeLanguageUpdate | ', failureText(error));
  }
}

/** Hands the event to the schedule in the form of the chat's feed. Without a notification it is news of this moment. */
export function handleTripEvent(data: RealTimeEventData): void {
  try {
    const { details, detailsHeader } = getEventDetails<object>({ data });
    updateLeg({
      name: data.name,
      notification: Boolean(data.notification && readEventPart(data.notification)),
      detail: { ...data, detail: details, detailHeader: detailsHeader },
    });
  } catch (error) {
    logInfo('RealTimeEvents | exception | updateLeg | ', failureText(error));
  }
}
