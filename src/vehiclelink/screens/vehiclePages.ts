import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { companyActions } from '@/signin/state/companyActions';
import { type CompanyAction, companyActionTypes } from '@/signin/state/companyReducer';
import { fetchVehicleListHelper } from '../fetchVehicleListHelper';
import { linkVehicleActions } from '../state/linkVehicleActions';
import { vehicleLinkMessageTypes } from '../vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';
import type { Asset } from '../vehicleLinkTypes';

/** Asks for a page of the vehicles whose licence plate has the text in it. */
const searchVehicles =
  (licensePlate: string, offset: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await vehicleLinkStateSender(vehicleLinkMessageTypes.searchVehicles, { licensePlate, offset });
    } catch {
      // Without network the driver sees what the phone knows.
      if (!getState().device.isConnected) return;
      dispatch({ type: companyActionTypes.setPaginationError, payload: true } satisfies CompanyAction);
    }
  };

const noFurtherPage = -1;

/** With fewer vehicles the list may end above the edge of the screen, and nobody can scroll on. */
const screenful = 15;

/**
 * Fetches one page of vehicles after another as the driver comes to the end of the list. On a busy morning colleagues hold
 * most of a page by their cards: then the next one follows at once. `shownCount` is unset until a search is answered.
 */
export function useVehiclePages(searchText: string, shownCount?: number) {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const { paginationError, vehicleListOffset, searchListOffset } = useSelector(
    ({ company }: RootState) => company.selectedCompany,
  );
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const [hasNotice, setHasNotice] = useState(false);
  const askedOffset = useRef<number>(undefined);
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
    const offset = nextOffset ?? 0;
    if (!isConnected || offset === noFurtherPage || askedOffset.current === offset) return;
    askedOffset.current = offset;
    await dispatch(searchText ? searchVehicles(searchText, offset) : fetchVehicles(offset));
    if (askedOffset.current === offset) askedOffset.current = undefined;
  };
  const hasNextPage = !paginationError && isConnected && nextOffset !== undefined && nextOffset > 0;
  const isTooShort = hasNextPage && shownCount !== undefined && shownCount < screenful;
  const goOn = useEffectEvent(() => void askForMore());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next page may be too short as well
  useEffect(() => {
    if (isTooShort) goOn();
  }, [isTooShort, nextOffset, searchText]);

  return {
    /** A page did not come, and the driver has not answered to it yet. */
    hasNotice,
    isLoadingMore: !paginationError && isConnected && nextOffset !== noFurtherPage,
    /** What is there is not all, and the rest is on its way. */
    isTooShort,
    askForMore,
    hideNotice: () => setHasNotice(false),
  };
}

const fetchVehicles =
  (offset?: number): AppThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const { auth, company } = getState();
    await fetchVehicleListHelper(company.recentVehicleCache, auth.driverId, offset).catch(() => {
      // The sender has logged the failure.
    });
  };

/** After the last letter, in milliseconds. */
const searchDelay = 2000;

/** Looks for vehicles by licence plate: at the backend, or among those on the phone while there is no network. */
export function useVehicleSearch() {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const result = useSelector(({ company }: RootState) => company.selectedCompany.searchedVehicleList);
  const vehicleList = useSelector(({ company }: RootState) => company.selectedCompany.vehicleList);
  const [typedText, setTypedText] = useState('');
  const [searchText, setSearchText] = useState('');
  /** What another search had found: the list is still the same until this one is answered. */
  const [earlierResult, setEarlierResult] = useState<Asset[]>();

  const begin = useEffectEvent((text: string) => {
    if (isConnected && text) dispatch(linkVehicleActions.updateLoaderState(true));
    dispatch({ type: companyActionTypes.setSearchedTachoVehicles, payload: [] } satisfies CompanyAction);
    setEarlierResult(getState().company.selectedCompany.searchedVehicleList);
    setSearchText(text);
  });
  useEffect(() => {
    const text = typedText.trim();
    if (text === searchText) return;
    const timer = setTimeout(() => begin(text), searchDelay);
    return () => clearTimeout(timer);
  }, [typedText, searchText]);

  const vehiclesOnPhone = isConnected ? undefined : vehicleList;
  const search = useEffectEvent(() => {
    if (!searchText) {
      dispatch(companyActions.setSearchVehicleOffset());
      dispatch(companyActions.setSearchedVehicleList([]));
    } else if (isConnected) {
      dispatch(companyActions.setSearchVehicleOffset(0));
      void dispatch(searchVehicles(searchText, 0));
    } else {
      const isMatch = ({ licensePlate = '' }: Asset) =>
        licensePlate.toLowerCase().includes(searchText.toLowerCase());
      dispatch(companyActions.setSearchedVehicleList(vehiclesOnPhone?.filter(isMatch) ?? []));
      dispatch(linkVehicleActions.updateLoaderState(false));
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them asks for another search
  useEffect(() => search(), [searchText, isConnected, vehiclesOnPhone]);

  return {
    typedText,
    searchText,
    /** Unset until the search is answered. */
    found: searchText && result !== earlierResult ? result : undefined,
    type: setTypedText,
    clear() {
      setTypedText('');
      setSearchText('');
    },
  };
}
