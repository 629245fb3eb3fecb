import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { Animated, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { DashboardCard, ServiceTimesConfig } from '@/core/configuration/state/ConfigState';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import type { ServiceTimeCardData } from '../data/serviceTimeCards';
import serviceTimesActions from '../state/serviceTimesActions';
import { CircularProgressBlock } from './CircularProgressBlock';

type Dashboard = ServiceTimesConfig['dashboard'];

interface TabProps {
  handleScroll?: ScrollViewProps['onScroll'];
}

/** Points by which a phone's page moves up while its cards are scrolled: they get the room of the app bar. */
export const headerTravel = 58;

export function availableCards(dashboard: Dashboard): DashboardCard[] {
  return (Object.keys(dashboard) as DashboardCard[]).filter((id) => dashboard[id] === 'Available');
}

/** Whether the page has a dashboard tab. */
export function getDashboardStatus(dashboard: Dashboard): boolean {
  return availableCards(dashboard).length > 0;
}

export function useTabNames() {
  const t = useTranslate();
  return {
    dashboard: t('serviceTimes.tabs.dashboard', 'Dashboard'),
    driving: t('serviceTimes.tabs.drivingTime', 'Driving'),
    resting: t('serviceTimes.tabs.restingTime', 'Resting'),
  };
}

/** The cards that the driver has chosen, in his order. */
export function ServiceTimesDashboardTab(props: TabProps) {
  const { dashboard: name } = useTabNames();
  const isFocused = usePageFocus();
  const driving = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.drivingTimes);
  const resting = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.restingTimes);
  const chosen = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.dashboardScreenContent);
  const dashboard = useSelector(({ config }: RootState) => config.serviceTimes.dashboard);
  if (!isFocused || !driving || !resting) return null;
  const ids = chosen.length > 0 ? chosen : availableCards(dashboard);
  return <CardList {...props} name={name} cards={ids.flatMap((id) => driving[id] ?? resting[id] ?? [])} />;
}

export function DrivingTimesTab(props: TabProps) {
  const { driving: name } = useTabNames();
  const cards = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.drivingTimes);
  return cards ? <CardList {...props} name={name} cards={Object.values(cards)} /> : null;
}

export function RestingTimesTab(props: TabProps) {
  const { resting: name } = useTabNames();
  const cards = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.restingTimes);
  return cards ? <CardList {...props} name={name} cards={Object.values(cards)} /> : null;
}

function CardList({ name, cards, handleScroll }: TabProps & { name: string; cards: ServiceTimeCardData[] }) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isTablet = useIsTablet();
  const { paper } = useTheme().colors.palette.background;
  return (
    <Animated.ScrollView
      testID="serviceTimeCards"
      style={{ backgroundColor: paper }}
      contentContainerStyle={[styles.grid, !isTablet && styles.movingGrid]}
      scrollEventThrottle={16}
      onScroll={handleScroll}
      onScrollBeginDrag={() => dispatch(serviceTimesActions.setServiceTimesShadow(true))}
    >
      {cards.map((card) => (
        <View key={card.id} style={styles.cell}>
          <CircularProgressBlock
            {...card}
            serviceTimeBlock={name}
            title={t(card.titleKey, card.title)}
            type={t(card.typeKey, card.type)}
            remainingTime={card.remaining}
          />
        </View>
      ))}
    </Animated.ScrollView>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 8, paddingBottom: 30 },
  // The page itself moves up, too: before that, the end of the list is below the edge of the screen.
  movingGrid: { paddingBottom: headerTravel + 8 },
  cell: { width: '50%', padding: 8 },
});
