const drawing =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 90"><rect width="120" height="90" fill="#9cc3e0"/>' +
  '<path d="M0 90V60l40-25 30 20 20-12 30 22v25z" fill="#4d7d4f"/><circle cx="92" cy="22" r="10" fill="#ffe08a"/></svg>';

/** Stands in for the photos that drivers take. */
export const picture = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
