import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { Alert } from 'component-kit/layout/Alert';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { Snackbar, type SnackbarCloseReason } from 'component-kit/layout/Snackbar';
import { useEffect, useRef } from 'react';
import { type FlatListInstance, StyleSheet, type TextInputInstance, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { platformKind } from '@/platform/device/platformKind';
import {
  AutomaticSiginConstants,
  automaticAuthenticationActions,
} from '@/signin/state/automaticAuthenticationActions';
import type { Asset } from '../vehicleLinkTypes';
import { NoVehicles } from './NoVehicles';
import { SearchField } from './SearchField';
import { useFreshVehicles } from './useFreshVehicles';
import { useOverflow } from './useOverflow';
import { VehicleList } from './VehicleList';
import { useVehiclePages, useVehicleSearch } from './vehiclePages';
import type { VehicleSection } from './vehicleRows';

/** The vehicles of the organisation, page by page, with a search. */
export function VehicleChoice({ onChoose }: { onChoose: (vehicle: Asset) => void }) {
  const t = useTranslate();
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const isSearching = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.loaderVisible);
  const hasVehicles = useSelector(({ company, linkVehicleReducer }: RootState) => {
    const selected = linkVehicleReducer.selectedVehicle;
    const [first, ...others] = company.selectedCompany.vehicleList ?? [];
    return others.length > 0 || (!!first && (!selected || first.assetId !== selected.assetId));
  });
  const search = useVehicleSearch();
  const sections = useShownVehicles(search.found);
  const shownCount = sections.flatMap(({ vehicles }) => vehicles).length;
  const hasMatches = shownCount > 0;
  const isWithoutMatch = !!search.found && !hasMatches;
  const isAnswered = !search.searchText || search.found !== undefined;
  const pages = useVehiclePages(search.searchText, isAnswered ? shownCount : undefined);
  const { setVisibleRows, refreshSoon } = useFreshVehicles({
    ...search,
    hasMatches: !!search.found && hasMatches,
  });
  const { hasOverflown, ...overflow } = useOverflow();
  const list = useRef<FlatListInstance>(null);
  const searchField = useRef<TextInputInstance>(null);

  useEffect(() => {
    if (search.found && hasMatches) searchField.current?.blur();
  }, [search.found, hasMatches]);
  useEffect(() => {
    if (pages.hasNotice && platformKind() === 'ios') list.current?.scrollToEnd();
  }, [pages.hasNotice]);

  const answerNotice = ({ reason }: { reason: SnackbarCloseReason }) => {
    pages.hideNotice();
    if (reason !== 'actionclick') return;
    list.current?.scrollToEnd();
    void pages.askForMore();
  };
  const content = () => {
    if (isSearching || (isWithoutMatch && pages.isTooShort)) {
      return <CircularProgress blockUI description={t('selectVehicle.searchText', 'Searching...')} />;
    }
    if (isWithoutMatch) {
      const title = t('selectVehicle.emptyTitle', "Sorry, We couldn't find any matches for ");
      return (
        <EmptyState
          color="info"
          icon={<Icon>search</Icon>}
          title={title + search.searchText}
          subtitle={t('selectVehicle.emptySubtitle', 'Try a different search term')}
          containerStyle={styles.state}
        />
      );
    }
    if (!hasVehicles && !search.found) return <NoVehicles isExpectingMore={pages.isTooShort} />;
    return (
      <VehicleList
        {...overflow}
        listRef={list}
        sections={sections}
        isScrollable={!pages.hasNotice}
        isLoadingMore={pages.isLoadingMore}
        onChoose={(vehicle) => {
          if (isConnected) onChoose(vehicle);
        }}
        onEndReached={() => void pages.askForMore()}
        onScrollEndDrag={refreshSoon}
        onVisibleRows={setVisibleRows}
      />
    );
  };
  return (
    <View style={styles.page}>
      <VehicleNotices />
      {hasOverflown && (
        <SearchField
          text={search.typedText}
          placeholder={t('selectVehicle.search', 'Search vehicle')}
          inputRef={searchField}
          onChange={(text) => {
            pages.hideNotice();
            search.type(text);
          }}
          onClear={() => {
            pages.hideNotice();
            search.clear();
          }}
        />
      )}
      {content()}
      <Snackbar
        open={pages.hasNotice}
        message={`  ${t('selectVehicle.paginationAPIFailureText', 'Unable to load more.')}`}
        action={t('selectVehicle.retry', 'Retry')}
        onClose={answerNotice}
        containerStyle={styles.notice}
      />
    </View>
  );
}

/** The vehicles to choose from: the result of a search, or the recent vehicles followed by all others. */
function useShownVehicles(found?: readonly Asset[]): VehicleSection[] {
  const t = useTranslate();
  const { vehicleList = [], currentRecentVehicleList } = useSelector(
    ({ company }: RootState) => company.selectedCompany,
  );
  const selected = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.selectedVehicle);
  const isOther = ({ assetId }: Asset) => !selected || assetId !== selected.assetId;
  const isFree = (vehicle: Asset) => isOther(vehicle) && !vehicle.tachoLinked;

  if (found) return [{ vehicles: found.filter(isFree) }];
  // The backend lists them in the order in which they were chosen.
  const recent = currentRecentVehicleList.filter(isFree).reverse();
  if (recent.length === 0) return [{ vehicles: vehicleList.filter(isFree) }];
  const recentIds = new Set(recent.map(({ assetId }) => assetId));
  return [
    { title: t('selectVehicle.recent', 'Recently used'), vehicles: recent },
    {
      title: t('selectVehicle.all', 'All vehicle'),
      vehicles: vehicleList.filter((vehicle) => isFree(vehicle) && !recentIds.has(vehicle.assetId)),
    },
  ];
}

/** Says why the driver did not get the vehicle that he wanted, or why he cannot take one now. */
function VehicleNotices() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isDenied = useSelector(
    ({ automaticAuthenticationReducer }: RootState) =>
      automaticAuthenticationReducer.vehicleAccessStatus === AutomaticSiginConstants.Denied,
  );
  const isConnectionLost = useSelector(
    ({ linkVehicleReducer }: RootState) => linkVehicleReducer.errorAlertVisible,
  );
  return (
    <>
      {isDenied && (
        <Alert
          type="info"
          title={t('selectVehicle.AutomaticSignouttitle', 'Select another vehicle')}
          message={t(
            'selectVehicle.AutomaticSignoutDescription',
            'The vehicle you were trying to sign in is unavailable.',
          )}
          close
          onClose={() => dispatch(automaticAuthenticationActions.updateVehicleAccessStatus())}
        />
      )}
      {isConnectionLost && (
        <Alert
          type="warning"
          message={t(
            'selectVehicle.AutomaticSignoutDescriptions',
            'Connection to server lost. We will be right back.',
          )}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  state: { padding: 24 },
  notice: { bottom: 0 },
});
