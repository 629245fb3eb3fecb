import { store } from '@/core/store/store';
import { getLastSyncTimeStamp, updateSyncTimeStamp } from '../cache/loginRows';
import { chatLog } from '../chatLog';
import { addressOf } from '../formats/chatAddresses';
import { messagingController } from '../state/chatCodes';
import { chatState, isSDKConnected } from '../state/chatUser';
import type { SyncDetail } from '../state/conversationsState';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { syncMessages } from '../traffic/sync';

type Page = Pick<SyncDetail, 'conversationId' | 'rowId'>;

const log = (...parts: unknown[]) => chatLog.debug('messaging2 | FetchConversationMessages | ', ...parts);

/** Pulls the history of every conversation, a page at a time, once for each chat user. */
export class FetchConversationMessages {
  private isFetching = false;
  /** Conversations whose page has failed wait for the next connection, so that the others can go on. */
  private passedOver = new Set<string>();

  startOver(): void {
    this.passedOver = new Set();
  }

  /** Goes on for as long as there is a page to fetch. */
  async run(): Promise<void> {
    if (this.isFetching) return;
    this.isFetching = true;
    try {
      for (let page = this.nextPage(); page; page = this.nextPage()) await this.fetch(page);
    } finally {
      this.isFetching = false;
    }
  }

  /** The conversation on view first, then an unfinished one before a new one. When none is left, the history is complete. */
  private nextPage(): Page | undefined {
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
    if (missing.length === 0) {
      store.dispatch(messagingV2Actions.conversationSync(true));
      void updateSyncTimeStamp();
    }
    const due = missing.filter(({ conversationId }) => !this.passedOver.has(conversationId));
    return due.find(({ conversationId }) => conversationId === activeGroup.group.id) ?? due[0];
  }

  private async fetch({ conversationId, rowId }: Page): Promise<void> {
    const { passedOver } = this;
    try {
      const start = Math.floor((await getLastSyncTimeStamp()) / 1000);
      if (await syncMessages({ ...addressOf(conversationId), rowId }, false, false, start)) return;
    } catch (error) {
      log('Error fetching SDK chats:', error);
    }
    passedOver.add(conversationId);
  }
}
