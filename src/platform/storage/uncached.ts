/** For `fetch`: keeps the answer out of the system's cache, which would outlast a sign-out. */
export const uncached = { headers: { 'Cache-Control': 'no-store' } };
