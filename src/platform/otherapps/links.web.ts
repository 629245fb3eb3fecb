/** Links with other schemes belong to apps, or would run code in this page. */
const openSchemes = ['http:', 'https:', 'mailto:', 'tel:'];

export async function canOpenLink(link: string): Promise<boolean> {
  return URL.canParse(link) && openSchemes.includes(new URL(link).protocol);
}

export async function openLink(link: string): Promise<void> {
  // Few computers have an app for `geo:` links.
  const [, address] = /^geo:0,0\?q=(?!-?[\d.]+,-?\d)(.+)/.exec(link) ?? [];
  if (address) return openLink(`https://www.openstreetmap.org/search?query=${address}`);
  const [, latitude, longitude] = /^geo:(?:0,0\?q=)?(-?[\d.]+),(-?[\d.]+)/.exec(link) ?? [];
  if (latitude) return openLink(`https://www.openstreetmap.org/?mlat=${latitude}&mlon=${longitude}`);
  if (!(await canOpenLink(link))) throw new Error(`Nothing here opens ${link}`);
  window.open(link, '_blank', 'noopener,noreferrer');
}
