/** What the middle of a progress circle shows. */
export const progressContentType = { time: 'time' } as const;
