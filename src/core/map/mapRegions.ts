import { isRightToLeft } from 'component-kit/layout/isRightToLeft';
import { configActions } from '@/core/configuration/state/configActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import type { EdgePadding, MapHandle, MapPosition, MapRegion } from '@/platform/map/mapTypes';
import { DEFAULT_REGION } from './mapConfig';

/** The part of the map that holds all the positions, with a margin. */
export function calculateRegionForActivity(positions?: readonly Partial<MapPosition>[] | null): MapRegion {
  if (!positions?.length) return DEFAULT_REGION;
  const latitude = spanOf(positions, 'latitude');
  const longitude = spanOf(positions, 'longitude');
  return {
    latitude: latitude.centre,
    longitude: longitude.centre,
    latitudeDelta: latitude.delta,
    longitudeDelta: longitude.delta,
  };
}

function spanOf(positions: readonly Partial<MapPosition>[], axis: keyof MapPosition) {
  let [least, most] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (const { [axis]: value } of positions) {
    // A unit without reception sends no position: the region begins anew at the default one.
    if (!value) least = most = DEFAULT_REGION[axis];
    else [least, most] = [Math.min(least, value), Math.max(most, value)];
  }
  return { centre: (least + most) / 2, delta: Math.max((most - least) * 1.4, 0.0005) };
}

/** Moves the map, as soon as it is ready, and remembers the region for the next map. */
export function animateToRegion(region: MapRegion | undefined, map: MapHandle | null, dispatch: AppDispatch) {
  try {
    if (region) map?.animateToRegion(region, 1000);
    dispatch(configActions.setCurrentRegion(region));
  } catch (error) {
    logger.error(
      LogFeatures.ACTIVITIES,
      'activityMapHelper | animateToRegion | error while animating to region: ',
      failureText(error),
      'region: ',
      region,
    );
  }
}

/** The padding of a map whose start edge lies under a side sheet. */
export function paddingAtStart(width: number): EdgePadding {
  return isRightToLeft() ? { right: width } : { left: width };
}
