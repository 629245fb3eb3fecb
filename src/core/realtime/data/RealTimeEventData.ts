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
