import type { ImageSourcePropType } from 'react-native';
import type { AttachmentSource } from '../types/AttachmentEntry';

/** An attachment as a picture to draw; nothing for a document, which no picture shows. */
export function attachmentSource(attachment: AttachmentSource | undefined): ImageSourcePropType | undefined {
  if (!attachment) return undefined;
  const source = typeof attachment === 'string' ? { uri: attachment } : attachment;
  const uri = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  return uri && /^data:application\/pdf|\.pdf([?#]|$)/i.test(uri) ? undefined : source;
}
