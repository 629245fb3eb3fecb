import { withinTime } from '@/core/utils/promises';

/** Milliseconds. The camera can be open for any time, and the driver cannot wait so long for the overview. */
const longestWait = 10_000;

const underWay = new Set<Promise<void>>();

/** To be called with whatever adds images to a question. */
export function noteTakingIn(images: Promise<void>): Promise<void> {
  underWay.add(images);
  return images.finally(() => underWay.delete(images));
}

export const isTakingInImages = (): boolean => underWay.size > 0;

/** Resolves when the question has all images that the driver has taken. */
export const allImagesTaken = (): Promise<unknown> =>
  withinTime(longestWait, Promise.allSettled(underWay)).catch(() => undefined);
