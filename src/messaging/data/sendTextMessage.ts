import { driverIdOf } from '@/core/bff/driverIdOf';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { steps } from '@/core/store/saving/steps';
import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { getBase64EncodedFromUri } from '@/core/utils/getBase64EncodedFromUri';
import { getDocTypeNumber } from '@/core/utils/getDocTypeNumber';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { getImageType } from '@/questionpath/module/ImageTypes';
import { linkedVehicleId, messagingDbActionThunks } from '../state/messagingDbActionThunks';
import {
  createMessagePacket,
  createSendPacket,
  getCurrentTimeStamp,
  getMessageTime,
  type NewMessage,
  type UploadedImage,
} from './messagePackets';
import { messageServiceSender, messagingMessageTypes } from './messageServiceSender';
import { keepPictures } from './sentPictures';

export interface AttachedImage {
  path: string;
  /** "document/jpeg" for a scanned page. */
  mime: string;
}

/** A message that the driver is about to send. */
export interface Draft {
  text: string;
  addressee: { id: string; title: string };
  images: readonly AttachedImage[];
  documentType?: string;
  replyMessageId?: number;
}

const { REMOTE_USER_ID, DEFAULT_DOC_ID } = trackingConstants;
const { insertMessage } = messagingDbActionThunks;

let lastVehicleMessageId = 0;

/**
 * The time of sending in seconds. The backend's answer names the message by it, so no two messages may have the same.
 */
function nextVehicleMessageId(now: number): number {
  lastVehicleMessageId = Math.max(now, lastVehicleMessageId + 1);
  return lastVehicleMessageId;
}

/**
 * Sends the text of a workflow to all dispatchers. Without network the message waits in the queue. A failure is logged.
 */
export async function sendTextMessage(text: string): Promise<void> {
  try {
    const { vehicle, user } = store.getState().auth;
    if (!vehicle) throw new Error('No vehicle is linked');
    const now = getMessageTime();
    const id = nextVehicleMessageId(now);
    const row = createSendPacket(text, REMOTE_USER_ID, null, null, now, id);
    const packet = createMessagePacket(text, driverIdOf(user), REMOTE_USER_ID, null, vehicle.id, id, {
      textMessageUnixTime: getCurrentTimeStamp(),
    });
    // Does not wait for `shown`, which resolves only at the end of the workflow's step.
    await post(packet, row).queued;
  } catch (error) {
    logger.error(LogFeatures.QUESTIONPATH, 'SendTextMessageEntry | SENDMESSAGE', error);
  }
}

/**
 * Sends the driver's message. If that fails, rejects before anything is shown or queued, so that he can keep his text.
 */
export function sendDraft(draft: Draft): AppThunk<Promise<void>> {
  return async (_dispatch, getState) => {
    const { text, addressee, images, documentType, replyMessageId } = draft;
    const uploads = await Promise.all(images.map(toUpload));
    const docType = await numberOf(documentType);
    const uris = await keepPictures(images.map(({ path }) => path));
    const { vehicle, user } = getState().auth;
    if (!vehicle) throw new Error('No vehicle is linked');

    const now = getMessageTime();
    const id = nextVehicleMessageId(now);
    const attachments = uris.map((uri, sequence) => ({
      name: documentType,
      type: images[sequence]!.mime,
      uri,
      sequence,
    }));
    const row = createSendPacket(text, addressee.id, attachments, addressee.title, now, id);
    const driverId = String(driverIdOf(user));
    const packet = createMessagePacket(text, driverId, addressee.id, uploads, vehicle.id, id, {
      textMessageUnixTime: getCurrentTimeStamp(),
      docType,
    });
    const { queued, shown } = post(
      packet,
      { ...row, relatedMessageId: replyMessageId },
      replyMessageId,
      true,
    );
    await queued;
    await shown;
  };
}

/**
 * Queues the message, and then shows it. It is in the list only when its request counts, so that every message that the
 * driver sees there goes out, even if the app is ended. The backend's answer is handled after the row is stored.
 */
function post(packet: object, row: NewMessage, replyMessageId?: number, isKept = false) {
  const vehicleId = linkedVehicleId(store.getState());
  const context = { replyMessageId, vehicleId, vehicleMessageId: row.vehicleMessageId, row };
  const { sendMessage } = messagingMessageTypes;
  const queued = messageServiceSender(sendMessage, JSON.stringify(packet), context, isKept);
  const counts = queued.then(() => steps.whenRequestsCount());
  return { queued, shown: store.dispatch(insertMessage(row, counts)) };
}

async function toUpload({ path, mime }: AttachedImage): Promise<UploadedImage> {
  return { imageFile: await getBase64EncodedFromUri(path), imageType: getImageType(mime) };
}

async function numberOf(documentType: string | undefined): Promise<number | undefined> {
  if (!documentType) return DEFAULT_DOC_ID;
  const instructionSet = await getDbHelper();
  return instructionSet ? getDocTypeNumber(documentType, instructionSet) : DEFAULT_DOC_ID;
}
