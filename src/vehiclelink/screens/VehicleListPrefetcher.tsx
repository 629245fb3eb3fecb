import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { fetchFirstVehicles } from './fetchFirstVehicles';

/** Loads the vehicles as soon as a driver of the fleet platform has to choose one. Renders nothing. */
export function VehicleListPrefetcher(): null {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const isOnFleetPlatform = useSelector(driverPlatform) === 'fleet';

  const fetchVehicles = useEffectEvent(() => {
    const { auth, company, linkVehicleReducer } = getState();
    if (linkVehicleReducer.selectedVehicle !== '') return;
    dispatch(fetchFirstVehicles(company.recentVehicleCache, auth.driverId));
  });
  useEffect(() => {
    if (isOnFleetPlatform) fetchVehicles();
  }, [isOnFleetPlatform]);
  return null;
}
