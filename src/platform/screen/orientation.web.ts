import type { OrientationName } from './orientation';

/** A window cannot be turned, so its shape decides. */
function currentOrientation(): OrientationName {
  return window.innerWidth > window.innerHeight ? 'LANDSCAPE-LEFT' : 'PORTRAIT';
}

export const getOrientation = async (): Promise<OrientationName> => currentOrientation();

/** Also reports every other change of the window's size. */
export function onOrientation(listener: (orientation: OrientationName) => void): () => void {
  const onResize = () => listener(currentOrientation());
  window.addEventListener('resize', onResize);
  return () => window.removeEventListener('resize', onResize);
}

export async function lockToPortrait(): Promise<void> {}

export async function unlockOrientation(): Promise<void> {}

export function windowSize(): { width: number; height: number } {
  return { width: window.innerWidth, height: window.innerHeight };
}
