import { Button } from 'component-kit/basics/Button';
import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Marker } from 'component-kit/markers/Marker';
import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactElement, type Ref, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RoutePosition } from '@/chat/state/conversationsState';
import { AppMap } from '@/core/map/AppMap';
import { pinAnchor } from '@/core/map/kitMarkers';
import { animateToRegion, calculateRegionForActivity } from '@/core/map/mapRegions';
import { PageNames } from '@/core/pages/PageNames';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import { loadErrorStateStyles, NoticeIcon } from '@/core/screens/LoadErrorState';
import { ModalPopupDialog } from '@/core/screens/ModalPopupDialog';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { MapHandle, MapRegion } from '@/platform/map/mapTypes';
import { attempt, useChatState, useOnFocus } from '../parts/chatHooks';
import { useChatNavigation } from '../parts/chatStack';
import { MessagingHeader } from '../parts/MessagingHeader';
import { messagingListStyles } from '../parts/messagingListStyles';
import { endRoutePreview, requestRoute } from './routeRequest';

/** On the chat page: asks whether the driver wants to see the way to the position that he has tapped. */
export function RoutePreviewQuestion() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useChatNavigation();
  const isFocused = usePageFocus();
  const tab = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePageId);
  const isAsked = useChatState(({ navigationCoordinates }) => navigationCoordinates !== null);
  const end = () => dispatch(endRoutePreview());
  // biome-ignore lint/correctness/useExhaustiveDependencies: the question does not wait behind another tab
  useLayoutEffect(() => dispatch(endRoutePreview()), [tab, dispatch]);
  return (
    <ModalPopupDialog
      isVisible={isAsked && isFocused}
      dialogTitle={t('messaging2point0.navigationHeader', 'Route preview')}
      dialogContent={t(
        'messaging2point0.navigationPreview',
        'Do you want to preview the route from your current position?',
      )}
      actionText={t('planningPage.workflow.setScanPage.dialog.allowed.proceed', 'Yes')}
      onAction={() => navigation.navigate(PageNames.NavigationPage)}
      altActionText={t('planningPage.workflow.setScanPage.dialog.allowed.cancel', 'Cancel')}
      onAltAction={end}
      onClose={end}
    />
  );
}

/** The best route from the driver to a position in a message. */
export function NavigationPage() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useChatNavigation();
  const map = useRef<MapHandle>(null);
  const isFocused = usePageFocus();
  const destination = useChatState(({ navigationCoordinates }) => navigationCoordinates);
  const points = useChatState(({ locations }) => locations);
  const hasFailed = useChatState(({ searchRouteError }) => searchRouteError);
  const region = useMemo(() => calculateRegionForActivity(points), [points]);

  const request = () => void attempt('route', () => dispatch(requestRoute()));
  const close = () => dispatch(endRoutePreview());
  useOnFocus(request);
  // The destination is cleared when the driver closes the page, and also when he goes to another tab.
  useEffect(() => {
    if (isFocused && !destination) navigation.goBack();
  }, [isFocused, destination, navigation]);

  const button = (testID: string, icon: string, onPress: () => void) => () => (
    <IconButton testID={testID} color="text" onPress={onPress}>
      <Icon>{icon}</Icon>
    </IconButton>
  );
  const showWholeRoute = () => animateToRegion(region, map.current, dispatch);
  return (
    <View style={messagingListStyles.page}>
      <MessagingHeader
        title="messaging2point0.navigationHeader"
        placeholder="Route preview"
        isChildPage
        showDivider
        left={button('closeButton', 'close', close)}
        right={points.length > 0 ? button('showWholeRoute', 'my-location', showWholeRoute) : undefined}
        onBackPress={close}
      />
      {hasFailed ? (
        <RouteError onCancel={close} onReload={request} />
      ) : destination && points.length > 0 ? (
        <RouteMap map={map} region={region} points={points} destination={destination} />
      ) : (
        <FullScreenLoader content={t('messaging2point0.loadingMap', 'Loading map')} />
      )}
    </View>
  );
}

interface RouteMapProps {
  map: Ref<MapHandle>;
  region: MapRegion;
  points: readonly RoutePosition[];
  destination: RoutePosition;
}

function RouteMap({ map, region, points, destination }: RouteMapProps) {
  const { primaryAction, border } = useTheme().colors.tokens;
  const truck = (
    <Icon fontSize={40} color={primaryAction.default}>
      local-shipping
    </Icon>
  );
  const pin = <Marker size="medium" selected icon={<Icon>location-on</Icon>} />;
  const marker = (id: string, position: RoutePosition, content: ReactElement) => ({
    id,
    position,
    content,
    testID: id,
    accessibilityLabel: id,
  });
  return (
    <View style={navigationStyles.map}>
      <AppMap
        ref={map}
        testID="routeMap"
        initialRegion={region}
        rotateEnabled={false}
        markers={[
          marker('start', points[0] ?? destination, truck),
          { ...marker('destination', destination, pin), ...pinAnchor(true) },
        ]}
        lines={[{ paths: [points], width: 3, zIndex: 4, color: border.primary.active }]}
      />
    </View>
  );
}

function RouteError({ onCancel, onReload }: { onCancel: () => void; onReload: () => void }) {
  const t = useTranslate();
  const deviceType = useSelector(({ device }: RootState) => device.deviceType);
  return (
    <View testID="errorStateView" style={loadErrorStateStyles.emptyStateView}>
      <NoticeIcon color="error" name="info" />
      <View style={[loadErrorStateStyles.errorTextContainerStyle(deviceType), navigationStyles.words]}>
        <Typography testID="errorStateDescription1" style={loadErrorStateStyles.errorText}>
          {t('messaging2point0.navigationError1', 'An error occurred while loading')}
        </Typography>
        <Typography testID="errorStateDescription2" style={loadErrorStateStyles.errorText}>
          {t('messaging2point0.navigationError2', 'map.Please try again!!!')}
        </Typography>
      </View>
      <View style={[loadErrorStateStyles.buttonHolder, navigationStyles.buttons]}>
        <Button testID="cancelRoute" variant="outlined" width="auto" onPress={onCancel}>
          {t('questionPath.details.cancelButtonTitle', 'Cancel')}
        </Button>
        <Button testID="reloadRoute" width="auto" onPress={onReload}>
          {t('activity2point0.action.reloadButton', 'Reload')}
        </Button>
      </View>
    </View>
  );
}

const navigationStyles = StyleSheet.create({
  map: { flex: 1, margin: 20 },
  words: { columnGap: 4 },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 16 },
});
