import type { ImageSourcePropType } from 'react-native';

/** A path or address, a picture of the app, or a source record. */
export type AttachmentSource = string | ImageSourcePropType;

/** A picture or scanned page to send. Callers may add fields. */
export interface AttachmentEntry {
  attachment: AttachmentSource;
}
