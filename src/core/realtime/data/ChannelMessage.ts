/** A message that the office sends to a vehicle. */
export interface ChannelMessage {
  Type: string;
  Message: unknown;
}
