/**
 * The real-time client takes every failure that speaks of an abort for its own doing, and falls silent for good. When
 * the system cuts a connection, phones say "Software caused connection abort". So the client reads that the network has
 * failed, unless it has given the request up itself.
 */
const { fetch: send } = globalThis;

globalThis.fetch = async (request, options) => {
  try {
    return await send(request, options);
  } catch (error) {
    // Only this client hands a request over whole. Everybody else gets the failure as it is.
    if (!(request instanceof Request) || options?.signal?.aborted) throw error;
    throw new Error('Network request failed', { cause: error });
  }
};
