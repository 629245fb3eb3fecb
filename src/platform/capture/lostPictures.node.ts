import type { Picture } from './media';

/** For tests: the pictures that were taken when the system ended the app behind its camera, and their owner. */
export const lostPictures: { owner?: string; pictures: Picture[] } = { pictures: [] };

export const captureFor = <Result>(_owner: string, capture: () => Promise<Result>): Promise<Result> =>
  capture();

export async function dropLostPictures(): Promise<void> {
  lostPictures.owner = undefined;
}

export async function keepLostPictures(): Promise<void> {}

export async function takeLostPictures(owner: string): Promise<Picture[]> {
  if (owner !== lostPictures.owner) return [];
  lostPictures.owner = undefined;
  return lostPictures.pictures;
}
