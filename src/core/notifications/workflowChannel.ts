/** The channel of everything that reminds the driver of his work. */
export const WORKFLOW_CHANNEL_ID = 'channel-workflow-notifications-id';
