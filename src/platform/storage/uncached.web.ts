/** For `fetch`: no answer stays in the browser's cache. A header would first need the other service's permission. */
export const uncached = { cache: 'no-store', headers: {} } as const;
