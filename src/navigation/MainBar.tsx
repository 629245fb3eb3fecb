import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { BottomNavigation } from 'component-kit/layout/BottomNavigation';
import { BottomNavigationAction } from 'component-kit/layout/BottomNavigationAction';
import { useTheme } from 'component-kit/themes/useTheme';
import { useSelector } from 'react-redux';
import { deviceTypes } from '../core/constants/deviceTypes';
import type { RootState } from '../core/store/RootState';
import { getBadgeContent } from './getBadgeContent';
import { getPageName } from './getPageName';
import { getVisibleItems } from './getVisibleItems';
import type { MainMenuItem } from './MainMenuItem';

export interface MainBarProps {
  /** The entries that the driver may use; the settings come by themselves. */
  modules: readonly MainMenuItem[];
  onPress: (item: MainMenuItem) => void;
}

/** The bar of a main screen: below the pages on a phone, at their left on a tablet. */
export function MainBar({ modules, onPress }: MainBarProps) {
  const t = useTranslate();
  const { divider } = useTheme().colors.palette;
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  const visiblePageId = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePageId);
  const newMessages = useSelector(({ messagingReducer }: RootState) => messagingReducer.newMessages);
  const newConversations = useSelector(({ conversations }: RootState) => conversations.unreadConversations);
  const isPlanningChanged = useSelector(({ planning }: RootState) => planning.isPlanningChanged);
  const planningItemsCounter = useSelector(({ planning }: RootState) => planning.planningCounter);
  const items = useBarItems(modules);

  if (items.length === 0) return null;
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
            selected={item.id === visiblePageId}
            placement={placement}
            onPress={() => onPress(item)}
          />
        );
      })}
    </BottomNavigation>
  );
}

/** What fits of the modules. An entry whose page this app does not have would lead nowhere. */
function useBarItems(modules: readonly MainMenuItem[]): MainMenuItem[] {
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  const size = useSelector(({ device }: RootState) => device.size);
  const orientation = useSelector(({ device }: RootState) => device.orientation);
  const isHomeVisible = useSelector(({ mainNavigation }: RootState) => mainNavigation.isHomePageVisible);
  const withPage = modules.filter(({ component }) => component);
  return getVisibleItems(deviceType, size, orientation, withPage, isHomeVisible).filter(
    ({ component }) => component,
  );
}
