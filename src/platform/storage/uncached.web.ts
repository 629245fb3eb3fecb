/** For `fetch`: keeps the answer out of the browser's cache. A header would need the other service's permission. */
export const uncached = { cache: 'no-store', headers: {} } as const;
