export const ProfileTypes = {
  updateRequestCount: 'UPDATE_SENDING_QUEUE_REQUEST_COUNT',
  updateQueueProgress: 'UPDATE_PROGRESS_COUNT',
} as const;
