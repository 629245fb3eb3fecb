import type { DriverId } from '@/core/bff/driverIdOf';
import { store } from '@/core/store/store';
import { getSecondsSince2000 } from '@/core/utils/dateTimeUtils';
import { textToBase64 } from '@/platform/files/base64';
import type { AttachmentMap, MessageKind } from '../state/Message';
import {
  messageStatusType,
  messagingString,
  textBubbleStatusTypes,
  type UpdateStatus,
} from '../state/messageConstants';
import type { NotificationMessage } from '../state/messagingReducer';

/** A message that is about to be stored. */
export interface NewMessage {
  remoteUserId?: number | string;
  messageId?: number;
  vehicleMessageId?: number;
  /** The body as a JSON text, with the attachments in base64. */
  message: string;
  messageStatus?: string;
  messageType: MessageKind;
  /** Seconds since 2000. */
  createDatetime: number;
  isFavorite?: string;
  relatedMessageId?: number | true | null;
  assetId?: string;
}

export interface AttachmentDescription {
  /** The kind of document. */
  name?: string;
  /** A MIME type. */
  type: string;
  uri: string;
  sequence: number;
}

export interface UploadedImage {
  /** Base64 text. */
  imageFile: string;
  imageType?: number;
}

/** Whole seconds since 1970. */
export const getCurrentTimeStamp = () => Math.floor(Date.now() / 1000);

/** Whole seconds since 2000, the unit of the messages' times. */
export const getMessageTime = () => Math.floor(getSecondsSince2000(new Date()));

/** The driver's message as the backend gets it. */
export function createMessagePacket(
  text: string,
  driverId: DriverId | undefined,
  contactId: string,
  attachments: readonly UploadedImage[] | null,
  vehicleId: number | string,
  vehicleMessageId: number,
  { textMessageUnixTime, docType }: { textMessageUnixTime: number; docType?: number },
) {
  return {
    vehicleId: String(vehicleId),
    driverId,
    contactId,
    remoteAssetId: messagingString,
    textMessageUnixTime,
    message: { title: driverId, txt: text, priority: 'true' },
    vehicleMessageId,
    attachments,
    docType,
  };
}

export function createMessageData(
  status: UpdateStatus,
  messageId: number,
  vehicleId = store.getState().auth.vehicle?.id,
) {
  return { timestamp: getCurrentTimeStamp(), messageId, vehicleId, status };
}

/** The driver's message as the device stores it. */
export function createSendPacket(
  text: string,
  remoteUserId: string,
  attachments: readonly AttachmentDescription[] | null,
  title: string | null,
  createDatetime: number,
  vehicleMessageId: number,
): NewMessage {
  const atch = textToBase64(JSON.stringify(getAttachmentData(attachments)));
  return {
    createDatetime,
    message: JSON.stringify({ title, txt: text, atch }),
    remoteUserId,
    messageType: messageStatusType.outbox,
    messageStatus: textBubbleStatusTypes.sending,
    isFavorite: 'false',
    vehicleMessageId,
  };
}

/** A dispatcher's new message as the device stores it. */
export function createReceivePacket(
  body: NotificationMessage,
  remoteUserId: number | string | undefined,
  messageId: number,
  createDatetime: number,
): NewMessage {
  return {
    createDatetime,
    assetId: messagingString,
    message: JSON.stringify(body),
    messageId,
    remoteUserId,
    messageType: messageStatusType.inbox,
    messageStatus: messageStatusType.received,
    isFavorite: 'false',
    relatedMessageId: null,
  };
}

export function getAttachmentData(list?: readonly AttachmentDescription[] | null): AttachmentMap {
  const map: AttachmentMap = { doc: [], images: [], con: [], loc: [] };
  for (const { sequence, name, uri, type } of list ?? []) {
    map[sequence] = { name, data: uri, type: type.replace(/\/.*/, '') };
  }
  return map;
}
