import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAdvanced } from 'component-kit/lists/ListItemAdvanced';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import type { RootState } from '@/core/store/storeTypes';
import type { ScheduleLoadCarrier, ScheduleOrder } from '../data/scheduleRecords';
import { scheduleActions } from '../state/scheduleActions';
import { CommentAndList, PageBody, SchedulePage, Title } from './pageParts';
import { useChosenAction } from './useScheduleLookup';

export function ActivityOrderDetailPage({ navigation }: PageProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const orderId = useSelector(({ schedule }: RootState) => schedule.selectedOrderId);
  const { mission, order } = useChosenAction(orderId);
  const loadCarriers = order?.loadCarriers ?? [];

  function openLoadCarrier(id: string) {
    dispatch(scheduleActions.setSelectedLoadCarrierId(id));
    navigation.navigate(PageNames.OrderLoadCarrierDetailPage);
  }

  return (
    <SchedulePage>
      <HeaderBarHandler isNested navigation={navigation} title={mission?.name ?? ''} />
      <PageBody>
        <Title>{order?.name}</Title>
        <CommentAndList
          testID="orders_details_tabs"
          accessibilityLabel="orders tabs"
          labels={[
            t('schedule.page.activity.order.detail.info.title', 'Order Info'),
            t(
              'schedule.page.activity.order.details.tabs.load.carrier',
              'Load carrier ({{loadCarrierCount}})',
              {
                loadCarrierCount: loadCarriers.length,
              },
            ),
          ]}
          comment={order?.comment}
          list={
            loadCarriers.length > 0 && (
              <LoadCarrierList loadCarriers={loadCarriers} onPressLoadCarrierItem={openLoadCarrier} />
            )
          }
        />
      </PageBody>
    </SchedulePage>
  );
}

export function OrderLoadCarrierDetailPage({ navigation }: PageProps) {
  const orderId = useSelector(({ schedule }: RootState) => schedule.selectedOrderId);
  const loadCarrierId = useSelector(({ schedule }: RootState) => schedule.selectedLoadCarrierId);
  const { order, loadCarrier } = useChosenAction(orderId, loadCarrierId);
  return (
    <SchedulePage>
      <HeaderBarHandler isNested navigation={navigation} title={order?.name ?? ''} />
      <PageBody>
        <Title>{loadCarrier?.name}</Title>
        <Typography>{loadCarrier?.comment}</Typography>
      </PageBody>
    </SchedulePage>
  );
}

type OnPressItem = (id: string) => void;

export function OrdersList(props: { orders: readonly ScheduleOrder[]; onPressOrderItem: OnPressItem }) {
  return <NamedItems items={props.orders} onPress={props.onPressOrderItem} />;
}

function LoadCarrierList(props: {
  loadCarriers: readonly ScheduleLoadCarrier[];
  onPressLoadCarrierItem: OnPressItem;
}) {
  return <NamedItems items={props.loadCarriers} onPress={props.onPressLoadCarrierItem} />;
}

function NamedItems({ items, onPress }: { items: readonly ScheduleLoadCarrier[]; onPress: OnPressItem }) {
  return (
    <View>
      {items.map(({ id, name, comment }, position) => (
        <ListItem key={id || position} onPress={() => onPress(id)} bottomDivider containerStyle={styles.item}>
          <ListItemAdvanced
            showChevron
            style={styles.content}
            title={name}
            subtitle={
              comment ? (
                <Typography variant="body2" numberOfLines={2} style={styles.fill}>
                  {comment}
                </Typography>
              ) : undefined
            }
          />
        </ListItem>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  item: { padding: 0 },
  // The page has a margin of its own.
  content: { flex: 1, margin: 0, paddingVertical: 16 },
});
