/** For `fetch`: no answer stays in the system's cache, which outlives a sign-out. */
export const uncached = { headers: { 'Cache-Control': 'no-store' } };
