/** The offline queue sends higher numbers first. */
export const messagePriorities = { low: 0, normal: 1, high: 2 } as const;

export type MessagePriority = (typeof messagePriorities)[keyof typeof messagePriorities];
