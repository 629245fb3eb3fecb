import type { PositionWatch } from './positionWatch';

/** For tests: the watches that run, to be told of positions and errors. */
export const positionWatches = new Set<PositionWatch>();

export function watchPosition(watch: PositionWatch): () => void {
  positionWatches.add(watch);
  return () => positionWatches.delete(watch);
}
