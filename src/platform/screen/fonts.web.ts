import { fontFiles } from './fontFiles';

/** A browser loads a font when a text first needs it, and shows the text in another font until then. */
export async function loadFonts(): Promise<void> {
  for (const [name, address] of Object.entries(fontFiles)) {
    document.fonts.add(new FontFace(name, `url("${address}")`, { display: 'swap' }));
  }
}
