/** SQLite in the browser shares memory with its worker, which browsers allow only to isolated pages. */
export const webHeaders = {
  'Cross-Origin-Opener-Policy': 'same-origin',
  'Cross-Origin-Embedder-Policy': 'credentialless',
};
