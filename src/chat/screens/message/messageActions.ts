import { generateFileUrl } from '@/chat/formats/chatAddresses';
import { pathInside, plainFileName } from '@/chat/media/chatFolders';
import { downloadMedia, openPdfFile, sayNotLoaded, viewPdfFile } from '@/chat/media/downloadMedia';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { Media, MessageBodyType } from '@/chat/state/chatCodes';
import type { ChatRow, PictureRecord } from '@/chat/state/chatTypes';
import {
  reTrySendingDocumentMessages,
  reTrySendingMediaMessages,
  retrySendingTextMessages,
} from '@/chat/traffic/retries';
import type { AppThunk } from '@/core/store/storeTypes';
import { documentsFolder } from '@/platform/files/files';
import { fileExists } from '@/platform/files/storedFiles';
import type { DocumentViewer } from './ChatContext';

/** What a tap on a bubble starts. */

/**
 * Sends a failed message again: the request that waits in the queue or, without one, a new request made from the
 * message.
 */
export const retryMessage =
  (message: ChatRow): AppThunk<Promise<unknown>> =>
  async (_, getState) => {
    const { queue, activeGroup, conversation } = getState().conversations;
    const reference = message.group_id || message.msg_id;
    const queued = queue.find(({ referenceId }) => referenceId === reference)?.params;
    if (queued && 'msgId' in queued) return messagingInstance.sendMessage(queued, true, true);
    const retries: Partial<Record<string, typeof reTrySendingMediaMessages>> = {
      [MessageBodyType.TEXT]: retrySendingTextMessages,
      [MessageBodyType.IMAGE]: reTrySendingMediaMessages,
      [MessageBodyType.FILE]: reTrySendingDocumentMessages,
    };
    return retries[message.msg_type]?.(message, activeGroup.group, conversation.data_retention_last_updated);
  };

/**
 * Shows a document in the device's viewer. A document on the device opens at once, even while another is being fetched:
 * that can take for ever on a bad line.
 */
export const openDocument =
  (message: ChatRow, viewer: DocumentViewer | undefined): AppThunk<Promise<void>> =>
  async (_, getState) => {
    const { device, conversations } = getState();
    const { file_url, local_path, fileName } = message;
    if (local_path && (!device.isConnected || (await fileExists(local_path)))) return openPdfFile(local_path);
    if (viewer?.isPDFVisible) return;
    const fetchAndShow = async (token: string) => {
      // Name and token come with the message, and must not choose another folder.
      const toFile = pathInside(
        documentsFolder,
        `${plainFileName(fileName) ?? Media.pdf_file}.${plainFileName(token)}`,
      );
      await viewPdfFile(
        { fromUrl: generateFileUrl(token, conversations.user.token), toFile },
        toFile,
        () => {},
      );
    };

    viewer?.setPDFVisible(true);
    try {
      const isAtService = file_url && file_url !== local_path;
      if (device.isConnected && isAtService) await fetchAndShow(file_url).catch(sayNotLoaded);
      else sayNotLoaded();
    } finally {
      viewer?.setPDFVisible(false);
    }
  };

export interface DownloadWatcher {
  onProgress(percent: number): void;
  onLoading(isLoading: boolean): void;
}

/** Fetches all files that are not on the device yet, at the same time. */
export const downloadFiles =
  (
    conversationId: string,
    files: readonly PictureRecord[],
    watcher: DownloadWatcher,
    isPreview = false,
  ): AppThunk =>
  (_, getState) => {
    const { device, conversations } = getState();
    if (!device.isConnected) return sayNotLoaded();
    for (const { downloaded, file_url, msg_id, fileName } of files) {
      if (downloaded) continue;
      const address = generateFileUrl(file_url, conversations.user.token);
      const record = { conversation_id: conversationId, msg_id, fileName };
      void downloadMedia(record, address, watcher.onProgress, watcher.onLoading, isPreview);
    }
  };
