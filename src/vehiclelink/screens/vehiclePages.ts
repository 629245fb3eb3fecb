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

/** Loads a page of the vehicles whose licence plate contains the text. */
const searchVehicles =
  (licensePlate: string, offset: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await vehicleLinkStateSender(vehicleLinkMessageTypes.searchVehicles, { licensePlate, offset });
    } catch {
      // Without network the search goes through the vehicles on the phone.
      if (!getState().device.isConnected) return;
      dispatch({ type: companyActionTypes.setPaginationError, payload: true } satisfies CompanyAction);
    }
  };

const noFurtherPage = -1;

/** A shorter list may end above the edge of the screen, and then cannot be scrolled to load more. */
const screenful = 15;

/**
 * Loads the next page of vehicles when the driver comes to the end of the list. When most vehicles of a page are in
 * use, the next page follows at once. `shownCount` is unset until a search is answered.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new failure shows the notice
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
    /** A page could not be loaded, and the driver has neither tried again nor closed the notice. */
    hasNotice,
    isLoadingMore: !paginationError && isConnected && nextOffset !== noFurtherPage,
    /** The list does not fill the screen yet, and the next page is being loaded. */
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

/** Milliseconds after the last letter. */
const searchDelay = 2000;

/** Searches vehicles by licence plate: at the backend, or without network among those on the phone. */
export function useVehicleSearch() {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const result = useSelector(({ company }: RootState) => company.selectedCompany.searchedVehicleList);
  const vehicleList = useSelector(({ company }: RootState) => company.selectedCompany.vehicleList);
  const [typedText, setTypedText] = useState('');
  const [searchText, setSearchText] = useState('');
  /** The result of the last search, which stays in the store until the next one is answered. */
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change starts another search
  useEffect(() => search(), [searchText, isConnected, vehiclesOnPhone]);

  return {
    typedText,
    searchText,
    /** Undefined until the search is answered. */
    found: searchText && result !== earlierResult ? result : undefined,
    type: setTypedText,
    clear() {
      setTypedText('');
      setSearchText('');
    },
  };
}
