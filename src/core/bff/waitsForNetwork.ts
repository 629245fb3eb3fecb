/** What the client rejects a request with that stands in its queue and goes out when the network is back. */
export const waitsForNetwork = 'not sending message because no internet connection';
