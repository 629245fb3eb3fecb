/** For tests: the opened links, and the schemes that cannot be opened. */
export const links: { opened: string[]; refusedSchemes: string[] } = { opened: [], refusedSchemes: [] };

export async function canOpenLink(link: string): Promise<boolean> {
  return !links.refusedSchemes.some((scheme) => link.startsWith(scheme));
}

export async function openLink(link: string): Promise<void> {
  if (!(await canOpenLink(link))) throw new Error(`Nothing here opens ${link}`);
  links.opened.push(link);
}
