import { Chip } from 'component-kit/basics/Chip';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAsset } from 'component-kit/lists/ListItemAsset';
import { ListItemChevron } from 'component-kit/lists/ListItemChevron';
import { ListItemContent } from 'component-kit/lists/ListItemContent';
import { useTheme } from 'component-kit/themes/useTheme';
import { type Ref, useState } from 'react';
import { FlatList, type FlatListInstance, type FlatListProps, StyleSheet, View } from 'react-native';
import type { Asset } from '../vehicleLinkTypes';
import { type VehicleRow, type VehicleSection, vehicleRows } from './vehicleRows';

type ListEvents = Pick<FlatListProps<VehicleRow>, 'onLayout' | 'onContentSizeChange' | 'onScrollEndDrag'>;

export interface VehicleListProps extends ListEvents {
  listRef: Ref<FlatListInstance>;
  sections: readonly VehicleSection[];
  isScrollable: boolean;
  /** More vehicles are being loaded. */
  isLoadingMore: boolean;
  onChoose: (vehicle: Asset) => void;
  onEndReached: () => void;
  onVisibleRows: (rows: { assetId: string; index: number }[]) => void;
}

/** A row counts as seen when half of it is on screen. */
const viewabilityConfig = { itemVisiblePercentThreshold: 50 };

export function VehicleList({
  listRef,
  sections,
  isScrollable,
  isLoadingMore,
  onChoose,
  onEndReached,
  onVisibleRows,
  ...listEvents
}: VehicleListProps) {
  // The list does not accept another function later.
  const [reportVisibleRows] = useState<FlatListProps<VehicleRow>['onViewableItemsChanged']>(
    () =>
      ({ viewableItems }: { viewableItems: { item: VehicleRow }[] }) => {
        onVisibleRows(
          viewableItems.flatMap(({ item }) =>
            'vehicle' in item ? { assetId: item.vehicle.assetId, index: item.index } : [],
          ),
        );
      },
  );
  return (
    <FlatList
      {...listEvents}
      ref={listRef}
      testID="vehicleList"
      style={styles.list}
      data={vehicleRows(sections)}
      keyExtractor={({ key }) => key}
      renderItem={({ item }) =>
        'vehicle' in item ? (
          <VehicleItem vehicle={item.vehicle} onPress={() => onChoose(item.vehicle)} />
        ) : (
          <Heading>{item.heading}</Heading>
        )
      }
      keyboardShouldPersistTaps="handled"
      scrollEnabled={isScrollable}
      onEndReached={onEndReached}
      onEndReachedThreshold={0.5}
      viewabilityConfig={viewabilityConfig}
      onViewableItemsChanged={reportVisibleRows}
      // The footer keeps its height: otherwise the list would report its end each time that the footer appears.
      ListFooterComponent={<View style={styles.footer}>{isLoadingMore && <CircularProgress />}</View>}
    />
  );
}

function Heading({ children }: { children: string }) {
  const { secondary } = useTheme().colors.palette.text;
  return (
    <Typography variant="subtitle2" style={[styles.heading, { color: secondary }]}>
      {children}
    </Typography>
  );
}

function VehicleItem({ vehicle, onPress }: { vehicle: Asset; onPress: () => void }) {
  const t = useTranslate();
  return (
    <ListItem testID={`vehicle-${vehicle.assetId}`} bottomDivider onPress={onPress}>
      <ListItemContent>
        <ListItemAsset
          title={vehicle.licensePlate || vehicle.displayName}
          subtitle={vehicle.internalCode}
          tag={
            vehicle.inUse && <Chip size="small" color="warning" label={t('selectVehicle.inUse', 'In use')} />
          }
        />
      </ListItemContent>
      <ListItemChevron />
    </ListItem>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  heading: { marginHorizontal: 16, marginTop: 24, marginBottom: 8 },
  footer: { height: 72, alignItems: 'center', justifyContent: 'center' },
});
