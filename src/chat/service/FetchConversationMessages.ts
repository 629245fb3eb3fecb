import { store } from '@/core/store/store';
import { getLastSyncTimeStamp, updateSyncTimeStamp } from '../cache/loginRows';
import { chatLog } from '../chatLog';
import { addressOf } from '../formats/chatAddresses';
import { messagingController } from '../state/chatCodes';
import { chatState, isSDKConnected } from '../state/chatUser';
import type { SyncDetail } from '../state/conversationsState';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { askAgain, lookBack, syncConversations, syncMessages } from '../traffic/sync';

type Page = Pick<SyncDetail, 'conversationId' | 'rowId' | 'since'>;

const log = (...parts: unknown[]) => chatLog.debug('messaging2 | FetchConversationMessages | ', ...parts);

/** Milliseconds until a refused page is asked for again. Each pause is twice as long as the last. */
export const historyPauses = { first: 15_000, longest: 300_000 };

/** Fetches the parts of the conversations' history that the device lacks, page by page. */
export class FetchConversationMessages {
  private isFetching = false;
  /** Conversations whose page was refused. The others come first. */
  private readonly passedOver = new Set<string>();
  private pause = historyPauses.first;
  private timer?: ReturnType<typeof setTimeout>;

  /** Drops the pause and the refusals: the connection has come or gone, or nothing is missing any more. */
  startOver(): void {
    this.stop();
    this.passedOver.clear();
    this.pause = historyPauses.first;
  }

  stop(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  /** Fetches the history of the conversation that the driver has opened, without waiting for the end of the pause. */
  async hurry(conversationId: string | undefined): Promise<void> {
    if (!conversationId) return;
    this.passedOver.delete(conversationId);
    if (chatState().sdkSyncState.isListCurrent) askAgain(conversationId);
    await this.run();
  }

  /** Fetches page after page until nothing is missing. */
  async run(): Promise<void> {
    if (this.isFetching) return;
    this.isFetching = true;
    try {
      for (let page = this.nextPage(); page; page = this.nextPage()) await this.fetch(page);
    } finally {
      this.isFetching = false;
    }
    if (!isSDKConnected()) return log('------User is not connected, exiting fetch-------');
    if (!chatState().sdkSyncState.isListCurrent || findMissing().length > 0) return this.askLater();
    this.startOver();
    await finish();
  }

  /** The conversation on view comes first. */
  private nextPage(): Page | undefined {
    if (!isSDKConnected()) return undefined;
    const openId = chatState().activeGroup.group.id;
    const due = findMissing().filter(({ conversationId }) => !this.passedOver.has(conversationId));
    return due.find(({ conversationId }) => conversationId === openId) ?? due[0];
  }

  private async fetch({ conversationId, rowId, since }: Page): Promise<void> {
    try {
      const whole = since || (await getLastSyncTimeStamp());
      const start = Math.max(0, Math.floor((whole - lookBack) / 1000));
      if (await syncMessages({ ...addressOf(conversationId), rowId }, false, false, start)) return;
    } catch (error) {
      log('Error fetching SDK chats:', error);
    }
    this.passedOver.add(conversationId);
  }

  private askLater(): void {
    if (this.timer) return;
    this.timer = setTimeout(async () => {
      this.timer = undefined;
      this.passedOver.clear();
      if (!chatState().sdkSyncState.isListCurrent) await syncConversations(false).catch(log);
      await this.run();
    }, this.pause);
    this.pause = Math.min(this.pause * 2, historyPauses.longest);
  }
}

/** An unfinished conversation comes before a new one. */
function findMissing(): Page[] {
  const { groups, sdkSyncState } = chatState();
  const details = sdkSyncState.conversationsSyncDetails;
  const begun = new Set(details.map(({ conversationId }) => conversationId));
  return [
    ...details.filter(({ status }) => status === messagingController.pending),
    ...groups
      .map((row) => ({ conversationId: row.conversation_id }))
      .filter(({ conversationId }) => !begun.has(conversationId)),
  ];
}

/** Notes the time up to which the history is complete: older messages are not asked for again. */
async function finish(): Promise<void> {
  const { conversationSynced, conversationsSyncDetails } = chatState().sdkSyncState;
  if (conversationSynced) return;
  if (conversationsSyncDetails.length === 0) return log('No conversations available to fetch');
  store.dispatch(messagingV2Actions.conversationSync(true));
  await updateSyncTimeStamp();
}
