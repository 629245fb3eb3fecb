import { Typography } from 'component-kit/basics/Typography';
import { useDispatch, useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { useTexts } from '@/core/startup/useTexts';
import type { RootState } from '@/core/store/storeTypes';
import { scheduleActions } from '../state/scheduleActions';
import { CommentAndItems, PageBody, SchedulePage } from './pageParts';
import { useScheduleLookup } from './useScheduleLookup';

export function ActivityOrderDetailPage({ navigation }: PageProps) {
  const t = useTexts();
  const dispatch = useDispatch();
  const orderId = useSelector(({ schedule }: RootState) => schedule.selectedOrderId);
  const { mission, order } = useScheduleLookup(orderId);
  const loadCarriers = order?.loadCarriers ?? [];

  function openLoadCarrier(id: string) {
    dispatch(scheduleActions.setSelectedLoadCarrierId(id));
    navigation.navigate(PageNames.OrderLoadCarrierDetailPage);
  }

  return (
    <SchedulePage>
      <HeaderBarHandler isNested navigation={navigation} title={mission?.name ?? ''} />
      <PageBody>
        <Typography variant="h5">{order?.name}</Typography>
        <CommentAndItems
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
          items={loadCarriers}
          onPressItem={openLoadCarrier}
        />
      </PageBody>
    </SchedulePage>
  );
}

export function OrderLoadCarrierDetailPage({ navigation }: PageProps) {
  const orderId = useSelector(({ schedule }: RootState) => schedule.selectedOrderId);
  const loadCarrierId = useSelector(({ schedule }: RootState) => schedule.selectedLoadCarrierId);
  const { order, loadCarrier } = useScheduleLookup(orderId, loadCarrierId);
  return (
    <SchedulePage>
      <HeaderBarHandler isNested navigation={navigation} title={order?.name ?? ''} />
      <PageBody>
        <Typography variant="h5">{loadCarrier?.name}</Typography>
        <Typography>{loadCarrier?.comment}</Typography>
      </PageBody>
    </SchedulePage>
  );
}
