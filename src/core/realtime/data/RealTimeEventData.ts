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
}

/** What has happened, and to whom. Throws when the event does not tell either. */
export function getEventDetails<Details>({ data }: { data: RealTimeEventData }): {
  details: Details;
  detailsHeader: EventHeader;
} {
  return { details: read(data.detail) as Details, detailsHeader: read(data.detailHeader) as EventHeader };
}

/** An object, or the JSON text of one. */
function read(part: object | string | undefined): unknown {
  return typeof part === 'object' ? part : JSON.parse(part as string);
}
