import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { CompanyAction } from '../../signin/state/CompanyAction';
import { companyActions } from '../../signin/state/companyActions';
import { companyActionTypes } from '../../signin/state/companyActionTypes';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { linkVehicleActions } from '../state/linkVehicleActions';
import type { Asset } from '../vehicleLinkTypes';
import { searchVehicles } from './searchVehicles';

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
