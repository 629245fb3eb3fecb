export const RealTimeNotificationType = {
  MOBILE_PUSH: 'core.mobilePush',
  POSITION: 'position.registered',
  ACTIVITY_CHANGED: 'driver.activity.changed',
  ACTIVITY_UPDATE: 'driver.activity.update',
  LANGUAGE: 'driver.language.update',
  TRIP_UPDATED: 'scheduled.trip.updated',
  TRIP_CREATED: 'scheduled.trip.created',
  TRIP_DELETED: 'scheduled.trip.removed',
  COM_UNIT_STATUS: 'comunit.status',
  SERVICE_TIMES_NOTIFICATION: 'serviceTimesNotification',
  DRIVE_STATE_CHANGED: 'drive.state.changed',
} as const;

/** Whom and which vehicle an event concerns. */
export interface EventHeader {
  userId?: string;
  driverId?: string;
  assetId?: string;
}

/** An event of the fleet platform. In a push `detail` and `detailHeader` are JSON texts. */
export interface RealTimeEventData {
  source?: string;
  detailType?: string;
  name?: string;
  detail?: object | string;
  detailHeader?: EventHeader | string;
  /** The notification that has told the driver of the event. */
  notification?: object | string | false;
}

export interface RealTimeEventPayload {
  data: RealTimeEventData;
}

/** What has happened, and to whom. Throws when one of the two cannot be read. */
export function getEventDetails<Details>({ data }: RealTimeEventPayload): {
  details: Details;
  detailsHeader: EventHeader;
} {
  return { details: readEventPart(data.detail), detailsHeader: readEventPart(data.detailHeader) };
}

/** An object, or the JSON text of one. */
export function readEventPart<Part>(part: object | string | undefined): Part {
  return typeof part === 'object' ? (part as Part) : JSON.parse(part as string);
}
