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
import {
  getEventDetails,
  type RealTimeEventData,
  type RealTimeEventPayload,
  readEventPart,
  RealTimeNotificationType as types,
} from '@/core/realtime/data/RealTimeEventData';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { failureText } from '@/core/utils/failures';
import type { LegEvent } from '@/planning/schedule/data/scheduleRecords';
import { updateLeg } from '@/planning/schedule/updateLeg';
import { getCurrentLanguage } from '@/settings/languageObject';
import { keepPreferences } from '@/settings/preferenceRequests';
import { handleLinkingEvents } from '@/vehiclelink/events/handleLinkingEvents';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

type Handler = (event: RealTimeEventPayload, readLegEvent: () => LegEvent) => unknown;

const updateTrip: Handler = (_event, readLegEvent) => {
  try {
    updateLeg(readLegEvent());
  } catch (error) {
    logInfo('RealTimeEvents | exception | updateLeg | ', failureText(error));
  }
};

/** The handlers for events of the fleet platform, by their kind. */
const handlers: Readonly<Record<string, Handler | undefined>> = {
  [types.POSITION]: pushEventForPosition,
  [types.ACTIVITY_CHANGED]: pushEventForActivityChanged,
  [types.ACTIVITY_UPDATE]: pushEventForActivityUpdate,
  [types.LANGUAGE]: ({ data }) => handleRealtimeLanguageUpdate(data),
  [types.TRIP_UPDATED]: updateTrip,
  [types.TRIP_CREATED]: updateTrip,
  [types.TRIP_DELETED]: updateTrip,
  [types.COM_UNIT_STATUS]: ({ data }) => handleComUnitStatusEvent(data),
  [types.DRIVE_STATE_CHANGED]: handleDriveStateChangedNotification,
};

const { linkingEvents, linkEventsV2 } = appConstants.eventType;

/** Handles an event that has come as a push. Never rejects. */
export async function handleRealTimeEvents(event: RealTimeEventPayload): Promise<void> {
  const { data } = event;
  // Positions come all day long, and would push the other events out of the log.
  if (data.detailType !== types.POSITION) logInfo(' RealTimeEvents  | ', event);
  if (isForAnotherDriver(data)) return;
  const handle = handlers[data.detailType ?? ''];
  if (handle) await handle(event, () => toLegEvent(data));
  else await handleLinkingEvents(data);
}

/** Handles an event that has come over the chat's connection. Its kind is `detailType`, or else its name. */
export async function handleFleetEvent(event: ChatEvent): Promise<void> {
  const { detail: data = {}, name = '' } = event;
  if (isForAnotherDriver(data)) return;
  logInfo('callbacks | messageListener | ', event.name ?? 'chatStatus');
  const handle = handlers[data.detailType ?? ''] ?? handlers[name];
  if (handle) await handle({ data }, () => event as LegEvent);
  else if (name === linkingEvents || name === linkEventsV2) await handleLinkingEvents(event);
}

/** Takes over the language that the driver, or the office for him, has chosen on the fleet platform. */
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
    // As a code: the office may name the language in words, which the backend does not accept.
    keepPreferences({ profile: { driverLanguage: language.key } });
  } catch (error) {
    logInfo('RealTimeEvents | exception | handleRealtimeLanguageUpdate | ', failureText(error));
  }
}

/** Handles a trip event from a notification that the driver has tapped. */
export function handleTripEvent(data: RealTimeEventData): void {
  updateTrip({ data }, () => toLegEvent(data));
}

/** The event of a push in the form in which it comes over the chat's connection. */
function toLegEvent(data: RealTimeEventData): LegEvent {
  const { details, detailsHeader } = getEventDetails<object>({ data });
  return {
    name: data.name,
    notification: Boolean(data.notification && readEventPart(data.notification)),
    detail: { ...data, detail: details, detailHeader: detailsHeader },
  };
}
