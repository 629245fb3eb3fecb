import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { CompanyAction } from '../../signin/state/CompanyAction';
import { companyActionTypes } from '../../signin/state/companyActionTypes';
import type { AppDispatch, AppThunk } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { fetchVehicleListHelper } from '../fetchVehicleListHelper';
import { searchVehicles } from './searchVehicles';

const noFurtherPage = -1;

/** Fetches one page of vehicles after another as the driver comes to the end of the list. */
export function useVehiclePages(searchText: string) {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const { paginationError, vehicleListOffset, searchListOffset } = useSelector(
    ({ company }: RootState) => company.selectedCompany,
  );
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const [hasNotice, setHasNotice] = useState(false);
  const isAsking = useRef(false);
  const nextOffset = searchText ? searchListOffset : vehicleListOffset;

  const showFailure = useEffectEvent(() => {
    const { vehicleList } = getState().company.selectedCompany;
    setHasNotice(paginationError && !!vehicleList?.length);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the failure itself brings the notice up
  useEffect(() => showFailure(), [paginationError]);

  const askForMore = async () => {
    if (paginationError) {
      dispatch({ type: companyActionTypes.setPaginationError, payload: false } satisfies CompanyAction);
    }
    if (!isConnected || nextOffset === noFurtherPage || isAsking.current) return;
    isAsking.current = true;
    await dispatch(searchText ? searchVehicles(searchText, nextOffset ?? 0) : fetchVehicles(nextOffset));
    isAsking.current = false;
  };
  return {
    /** A page did not come, and the driver has not answered to it yet. */
    hasNotice,
    isLoadingMore: !paginationError && isConnected && nextOffset !== noFurtherPage,
    askForMore,
    hideNotice: () => setHasNotice(false),
  };
}

const fetchVehicles =
  (offset?: number): AppThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const { auth, company } = getState();
    await fetchVehicleListHelper(company.recentVehicleCache, auth.driverId, offset).catch(() => {
      // The sender has told of it.
    });
  };
