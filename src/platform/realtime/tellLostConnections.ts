/**
 * The real-time client takes any error whose text contains "abort" for a request that it has cancelled itself, and
 * never connects again. But phones say "Software caused connection abort" when the system cuts a connection. So the
 * client gets another error, unless it has really cancelled the request.
 */
const { fetch: send } = globalThis;

globalThis.fetch = async (request, options) => {
  try {
    return await send(request, options);
  } catch (error) {
    // Only this client passes a `Request`. All other callers get the original error.
    if (!(request instanceof Request) || options?.signal?.aborted) throw error;
    throw new Error('Network request failed', { cause: error });
  }
};
