import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { Snackbar, type SnackbarCloseReason } from 'component-kit/layout/Snackbar';
import { useEffect, useRef } from 'react';
import { type FlatListInstance, StyleSheet, type TextInputInstance, View } from 'react-native';
import { useSelector } from 'react-redux';
import { platformKind } from '../../../platform/platformKind';
import { useTexts } from '../../startup/useTexts';
import type { RootState } from '../../store/RootState';
import type { Asset } from '../vehicleLinkTypes';
import { NoVehicles } from './NoVehicles';
import { SearchField } from './SearchField';
import { useFreshVehicles } from './useFreshVehicles';
import { useOverflow } from './useOverflow';
import { useShownVehicles } from './useShownVehicles';
import { useVehiclePages } from './useVehiclePages';
import { useVehicleSearch } from './useVehicleSearch';
import { VehicleList } from './VehicleList';
import { VehicleNotices } from './VehicleNotices';

/** The organisation's vehicles, page by page or by a search. */
export function VehicleChoice({ onChoose }: { onChoose: (vehicle: Asset) => void }) {
  const t = useTexts();
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const isSearching = useSelector(({ linkVehicleReducer }: RootState) => linkVehicleReducer.loaderVisible);
  const hasVehicles = useSelector(({ company, linkVehicleReducer }: RootState) => {
    const selected = linkVehicleReducer.selectedVehicle;
    const [first, ...others] = company.selectedCompany.vehicleList ?? [];
    return others.length > 0 || (!!first && (!selected || first.assetId !== selected.assetId));
  });
  const search = useVehicleSearch();
  const sections = useShownVehicles(search.found);
  const hasMatches = sections.some(({ vehicles }) => vehicles.length > 0);
  const isWithoutMatch = !!search.found && !hasMatches;
  const pages = useVehiclePages(search.searchText);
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
    if (isSearching) {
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
    if (!hasVehicles && !search.found) return <NoVehicles />;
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

const styles = StyleSheet.create({
  page: { flex: 1 },
  state: { padding: 24 },
  notice: { bottom: 0 },
});
