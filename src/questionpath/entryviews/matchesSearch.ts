/** Without a text that is searched for, everything matches. */
export const matchesSearch = (text: string | undefined, searchText: string | undefined): boolean =>
  !searchText || (text?.toLowerCase().includes(searchText.toLowerCase()) ?? false);
