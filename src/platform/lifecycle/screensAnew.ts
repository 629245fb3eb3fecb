let hadScreens = false;

/**
 * To be called once, when the first screen is drawn. Returns whether this process had screens before. Android can close
 * the screens and keep the process. After that, the camera and the choosers wait for an answer that never comes, and
 * nothing is read aloud.
 */
export function areScreensAnew(): boolean {
  const isAnew = hadScreens;
  hadScreens = true;
  return isAnew;
}
