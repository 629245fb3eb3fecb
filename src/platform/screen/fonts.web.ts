import { fontFiles } from './fontFiles';

/** A browser fetches each font when a text first needs it, and shows the text in a font of its own until then. */
export async function loadFonts(): Promise<void> {
  for (const [name, address] of Object.entries(fontFiles)) {
    document.fonts.add(new FontFace(name, `url("${address}")`, { display: 'swap' }));
  }
}
