/*
 * Prepares messages for the chat bubbles and turns searching, jumping to a message and reading
 * into store actions. Messages are handled by their position in a list that runs from the newest
 * to the oldest. Search results and the jump target go into the store as such positions. Marking
 * as read goes two ways at once: as a change of the database and as a status report for each
 * message.
 */
import type { TextBubbleProps } from 'component-kit/chat/TextBubble';
import { coordinatesMatcher, findLinks } from 'component-kit/links/findLinks';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { MAPPROVIDER } from '@/core/map/mapConfig';
import type { AppThunk } from '@/core/store/storeTypes';
import { TextCache } from '@/core/textcache/TextCache';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { sendMessageStatus } from '../data/messageServiceSender';
import {
  isFavorite,
  isInbox,
  isUnread,
  type Message,
  type MessageAttachment,
  type MessageBody,
} from './Message';
import {
  attachmentType,
  messageStatusType,
  messageType,
  messagingDbUpdateTypes,
  messagingTabs,
  updateStatusTypes,
} from './messageConstants';
import { messagingActions } from './messagingActions';
import { messagingDbActionThunks } from './messagingDbActionThunks';

export interface DocumentType {
  documentType: string;
  id: number | undefined;
}

/**
 * Values of `atch` may be lists, which `flat` joins into one. An attachment without data is
 * dropped, and a body without `atch` gives an empty list.
 */
export const filesOf = ({ atch }: MessageBody): MessageAttachment[] =>
  Object.values(atch ?? {})
    .flat()
    .filter(({ data }) => data);

/**
 * Words alone give only `message`, and an empty body gives `{}`. If attachments are listed but
 * none has data, the result still has the document fields: the name 'NA', the image type and an
 * empty list of URLs.
 */
export function getContents(body: MessageBody): TextBubbleProps['content'] {
  const text = body.txt ? { message: body.txt } : {};
  if (Object.keys(body.atch ?? {}).length === 0) return text;
  const files = filesOf(body);
  return {
    ...text,
    documentType: files[0]?.name || 'NA',
    attachmentType:
      files[0]?.type === attachmentType.document ? attachmentType.document : attachmentType.image,
    attachmentURL: files.map(({ data: uri }, id) => ({ id, attachment: { uri } })),
  };
}

/** The name of the dispatcher to whom the driver has written; nothing if the message went to all. */
export function addresseeOf(message: Message): string | undefined {
  if (isInbox(message) || message.remoteUserId === trackingConstants.REMOTE_USER_ID) return undefined;
  return message.message.title ?? undefined;
}

/**
 * Stores the positions of the messages with this text. A message counts once for its words, and once for its addressee.
 */
export function searchMessage(
  text: string,
  reset: boolean,
  messages: readonly Message[],
  tabIndex: number,
): AppThunk {
  return (dispatch, getState) => {
    const showsPositions = getState().config.map.provider !== MAPPROVIDER.NOMAPS;
    const word = text.toLowerCase();
    // Hits are positions in the list searched here. In the favourites tab 0 therefore means the
    // first favourite, not the first message.
    const searched = tabIndex === messagingTabs.favorites ? messages.filter(isFavorite) : messages;
    // Every text includes the empty word, so without the check an empty search would hit
    // everything. If "gate" is both in the words of message 2 and in its addressee, the hits are
    // [2, 2].
    const hits = (word ? searched : []).flatMap((message, position) =>
      [asShown(message.message.txt ?? '', showsPositions), addresseeOf(message)]
        .filter((part) => part?.toLowerCase().includes(word))
        .map(() => position),
    );
    dispatch(messagingActions.updateSearchData(hits));
    if (reset) dispatch(messagingActions.updateSearchIndex(0));
  };
}

/**
 * The text as the bubble shows it, with words in place of addresses and positions: the driver searches for what he
 * sees.
 */
function asShown(text: string, showsPositions: boolean): string {
  const words: Record<string, string> = { url: messageType.viewlink, latlng: messageType.navigate };
  // Where there is no map, positions are not matched as links and are searched by their digits. A
  // piece of any kind without an entry in `words` keeps its own text.
  return findLinks(text, showsPositions ? [coordinatesMatcher] : [])
    .map((piece) => (piece.kind && words[piece.kind]) ?? piece.text)
    .join('');
}

export function goToMessage(messageId: number | null | undefined): AppThunk {
  return (dispatch, getState) => {
    // An id of 0 counts as none, and an id that is not in the list leaves the index as it was.
    if (!messageId) return;
    const position = getState().messagingReducer.messages.findLastIndex((one) => one.messageId === messageId);
    if (position >= 0) dispatch(messagingActions.updateGoToMessageIndex(position));
  };
}

/** Marks the messages from this position down to the oldest as read, and reports each of them. */
export function updateInboxReadStatus(
  position: number,
  messages: readonly Message[],
): AppThunk<Promise<void>> {
  return async (dispatch) => {
    // With the unread ids [9, 8, 7] and position 1 this gives [7, 8]: the oldest is reported
    // first. Messages that have no id yet are left out.
    const ids = messages
      .slice(position)
      .filter(isUnread)
      .flatMap(({ messageId }) => messageId ?? [])
      .reverse();
    if (ids.length === 0) return;
    const { UPDATE_INBOX_READ_STATUS } = messagingDbUpdateTypes;
    // The database gets one change with the highest id, 8 in that example, while the reports go
    // out one for each id. `Math.max` needs at least one id, hence the return above.
    const marking = dispatch(
      messagingDbActionThunks.updateMessageFields(
        Math.max(...ids),
        UPDATE_INBOX_READ_STATUS,
        messageStatusType.read,
      ),
    );
    // The change has already begun and runs beside the reports. If one of them fails, the returned
    // promise rejects.
    await Promise.all([marking, ...ids.map((id) => sendMessageStatus(updateStatusTypes.read, id))]);
  };
}

/** The company's kinds of documents, with their names in the driver's language. */
export async function getDocumentTypes(): Promise<DocumentType[]> {
  try {
    const docTypes = (await (await getDbHelper())?.getDocTypesAtWork(true)) ?? [];
    return docTypes.flatMap(({ textId, docTypeUniqueId: id }) => {
      // A kind without a text id, or whose text is not in the cache, is left out of the list.
      const documentType = textId && TextCache.getTextById(textId);
      return documentType ? { documentType, id } : [];
    });
  } catch (error) {
    // The caller gets an empty list instead of a rejection, just as when there is no database
    // helper.
    logger.error(
      LogFeatures.COMMUNICATION,
      'MESSAGESMODULE | exception while parsing document types: ',
      error,
    );
    return [];
  }
}
