import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { BottomNavigation } from 'component-kit/layout/BottomNavigation';
import { BottomNavigationAction } from 'component-kit/layout/BottomNavigationAction';
import { useTheme } from 'component-kit/themes/useTheme';
import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import type { DeviceState } from '@/core/device/state/deviceReducer';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import type { RootState } from '@/core/store/storeTypes';
import { getPageName, type MainMenuItem } from './MainMenuItem';
import { homeIcon, modulesIcon, settingsIcon } from './mainMenu';

/** Entries that fit on the bar, by size of the device. */
const phoneSlots = { small: 6, medium: 6, large: 6 };
const tabletSlots = {
  portrait: { small: 8, medium: 8, large: 10 },
  landscape: { small: 8, medium: 8, large: 10 },
};

export interface MainBarProps {
  /** The entries that the driver may use. The settings are added here. */
  modules: readonly MainMenuItem[];
  onPress: (item: MainMenuItem) => void;
}

/** The bar of a main screen: below the pages on a phone, at their left on a tablet. */
export function MainBar({ modules, onPress }: MainBarProps) {
  const t = useTranslate();
  const { divider } = useTheme().colors.palette;
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  const visiblePageId = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePageId);
  // The pages of a trip count as part of the schedule.
  const isInSchedule = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.activeModule === PageIds.Schedule,
  );
  const newMessages = useSelector(({ messagingReducer }: RootState) => messagingReducer.newMessages);
  const newConversations = useSelector(({ conversations }: RootState) => conversations.unreadConversations);
  const isPlanningChanged = useSelector(({ planning }: RootState) => planning.isPlanningChanged);
  const planningItemsCounter = useSelector(({ planning }: RootState) => planning.planningCounter);
  const items = useBarItems(modules);

  const counters = {
    newMessages,
    newConversations,
    isPlanningChanged,
    planningItemsCounter,
    visiblePageId,
  };
  const placement = deviceType === deviceTypes.tablet ? 'left' : 'bottom';
  return (
    <BottomNavigation
      placement={placement}
      containerStyle={{ borderTopWidth: 1, borderEndWidth: 1, borderColor: divider }}
    >
      {items.map((item) => {
        const name = `bottomNavigation${item.label}`;
        return (
          <BottomNavigationAction
            key={item.id}
            testID={name}
            accessibilityLabel={name}
            icon={<Icon type={item.iconType}>{item.icon}</Icon>}
            label={getPageName(t, item.id)}
            badge={item.badge ? getBadgeContent(item.id, counters) : undefined}
            selected={item.id === (isInSchedule ? PageIds.Schedule : visiblePageId)}
            placement={placement}
            onPress={() => onPress(item)}
          />
        );
      })}
    </BottomNavigation>
  );
}

/** As many of the modules as fit into the bar. */
function useBarItems(modules: readonly MainMenuItem[]): MainMenuItem[] {
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  const size = useSelector(({ device }: RootState) => device.size);
  const orientation = useSelector(({ device }: RootState) => device.orientation);
  const isHomeVisible = useSelector(({ mainNavigation }: RootState) => mainNavigation.isHomePageVisible);
  return getVisibleItems(deviceType, size, orientation, modules, isHomeVisible);
}

export interface BadgeCounters {
  newMessages?: number;
  isPlanningChanged?: boolean;
  visiblePageId?: PageId;
  planningItemsCounter?: { trips: number; places: number };
  newConversations?: number;
}

/** The text on the badge of a menu entry, or nothing for no badge. */
export function getBadgeContent(pageId: PageId, counters: BadgeCounters): string | undefined {
  const { newMessages, isPlanningChanged, visiblePageId, planningItemsCounter, newConversations } = counters;
  // Without the planning's counter the state is not complete yet.
  if (!planningItemsCounter) return undefined;
  switch (pageId) {
    case PageIds.Messaging:
      return newMessages ? String(newMessages) : undefined;
    case PageIds.PlanningModule: {
      const isNews = isPlanningChanged && visiblePageId !== PageIds.PlanningModule;
      return isNews ? String(planningItemsCounter.trips + planningItemsCounter.places) : undefined;
    }
    case PageIds.Conversations:
      return newConversations ? String(newConversations) : undefined;
    default:
      return undefined;
  }
}

/** The entries of the bar: as many of the menu as fit, followed by the settings. */
export function getVisibleItems(
  deviceType: DeviceState['deviceType'],
  size: DeviceState['size'],
  orientation: string,
  items: readonly MainMenuItem[],
  isHomeVisible = false,
): MainMenuItem[] {
  const slots = slotsOf(deviceType, size, orientation);
  const fitting = items.slice(0, Math.max(slots - 1, 0));
  return isHomeVisible ? [homeIcon, ...fitting, modulesIcon] : [...fitting, settingsIcon];
}

function slotsOf(deviceType: DeviceState['deviceType'], size: DeviceState['size'], orientation: string) {
  if (deviceType === 'phone') return phoneSlots[size] ?? 0;
  if (deviceType !== 'tablet') return 0;
  return tabletSlots[orientation.includes('LANDSCAPE') ? 'landscape' : 'portrait'][size] ?? 0;
}
