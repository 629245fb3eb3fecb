import type { PositionWatch } from './positionWatch';

/** For tests: the running watches, to which a test can report positions and errors. */
export const positionWatches = new Set<PositionWatch>();

export function watchPosition(watch: PositionWatch): () => void {
  positionWatches.add(watch);
  return () => positionWatches.delete(watch);
}
