let hadScreens = false;

/**
 * To be asked when the first screen is drawn: whether this process had screens before. Android can close them and keep
 * the process. The camera and its like then wait for ever for an answer that has gone with the screens, and the voice
 * that reads aloud is silent.
 */
export function areScreensAnew(): boolean {
  const isAnew = hadScreens;
  hadScreens = true;
  return isAnew;
}
