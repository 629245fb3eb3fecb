const listeners = new Set<(link: string) => void>();

/** For tests: what was opened, what cannot be opened, and the link that started the app. */
export const links: { opened: string[]; refusedSchemes: string[]; starting?: string } = {
  opened: [],
  refusedSchemes: [],
};

/** For tests: another app opens a link of this one. */
export function receiveLink(link: string): void {
  for (const listener of [...listeners]) listener(link);
}

export const getStartingLink = async (): Promise<string | undefined> => links.starting;

export function onLink(listener: (link: string) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export async function canOpenLink(link: string): Promise<boolean> {
  return !links.refusedSchemes.some((scheme) => link.startsWith(scheme));
}

export async function openLink(link: string): Promise<void> {
  if (!(await canOpenLink(link))) throw new Error(`Nothing here opens ${link}`);
  links.opened.push(link);
}
