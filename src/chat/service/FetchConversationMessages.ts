import { store } from '@/core/store/store';
import { getLastSyncTimeStamp, updateSyncTimeStamp } from '../cache/loginRows';
import { chatLog } from '../chatLog';
import { addressOf } from '../formats/chatAddresses';
import { messagingController } from '../state/chatCodes';
import { chatState, isSDKConnected } from '../state/chatUser';
import type { SyncDetail } from '../state/conversationsState';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { syncConversations, syncMessages } from '../traffic/sync';

type Page = Pick<SyncDetail, 'conversationId' | 'rowId'>;

const log = (...parts: unknown[]) => chatLog.debug('messaging2 | FetchConversationMessages | ', ...parts);

/** What has been tried with the present connection. */
interface Round {
  /** Conversations whose page has failed wait for the next connection, so that the others can go on. */
  passedOver: Set<string>;
  isListStored?: boolean;
}

/** Pulls the history of every conversation, a page at a time, once for each chat user. */
export class FetchConversationMessages {
  private isFetching = false;
  private round: Round = { passedOver: new Set() };

  startOver(): void {
    this.round = { passedOver: new Set() };
  }

  /** Goes on for as long as there is something to fetch. */
  async run(): Promise<void> {
    if (this.isFetching) return;
    this.isFetching = true;
    try {
      for (let step = nextStep(this.round); step; step = nextStep(this.round)) await step;
    } finally {
      this.isFetching = false;
    }
  }
}

/** Starts with the conversation on view, then an unfinished one before a new one. */
function nextStep(round: Round): Promise<void> | undefined {
  if (!isSDKConnected()) return void log('------User is not connected, exiting fetch-------');
  const { groups, sdkSyncState, activeGroup } = chatState();
  const { conversationsSyncDetails: details, conversationSynced } = sdkSyncState;
  if (conversationSynced) return undefined;
  if (details.length === 0 && groups.length === 0) return void log('No conversations available to fetch');
  const begun = new Set(details.map(({ conversationId }) => conversationId));
  const missing: Page[] = [
    ...details.filter(({ status }) => status === messagingController.pending),
    ...groups
      .map((row) => ({ conversationId: row.conversation_id }))
      .filter((page) => !begun.has(page.conversationId)),
  ];
  if (missing.length === 0) return finish(round);
  const due = missing.filter(({ conversationId }) => !round.passedOver.has(conversationId));
  const page = due.find(({ conversationId }) => conversationId === activeGroup.group.id) ?? due[0];
  return page && fetchPage(page, round);
}

/**
 * So far the list may be that of the cache. Once the history counts as complete nothing older is asked for again, so
 * the service has to name its conversations first.
 */
function finish(round: Round): Promise<void> | undefined {
  if (round.isListStored === undefined) return fetchList(round);
  if (!round.isListStored) return undefined;
  store.dispatch(messagingV2Actions.conversationSync(true));
  return updateSyncTimeStamp();
}

async function fetchList(round: Round): Promise<void> {
  round.isListStored = await syncConversations(false).catch((error: unknown) => {
    log('Error fetching the conversations:', error);
    return false;
  });
}

async function fetchPage({ conversationId, rowId }: Page, round: Round): Promise<void> {
  try {
    const start = Math.floor((await getLastSyncTimeStamp()) / 1000);
    if (await syncMessages({ ...addressOf(conversationId), rowId }, false, false, start)) return;
  } catch (error) {
    log('Error fetching SDK chats:', error);
  }
  round.passedOver.add(conversationId);
}
