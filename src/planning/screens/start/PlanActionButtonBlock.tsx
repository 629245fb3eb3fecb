import { useNavigation } from '@react-navigation/native';
import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { useCallback, useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem, TripTreeItem } from '@/planning/data/PlanningTree';
import { buttonKinds, getButtonText } from '@/planning/rules/placesOfTrips';
import {
  getItemButton,
  type ItemButton,
  onPressNavigateHandler,
  pressPlaceButton,
  startTrip,
  stopTrip,
} from '@/planning/rules/planningButtonRules';
import { planningActions } from '@/planning/state/planningActions';
import { getPlacesGeoLocation } from '../map/placeMarkers';
import { isPlace, isTrip, type ShownItem } from '../planningPageUtilities';
import type { PlanningNavigation } from '../planningRoutes';
import { ActivityDialog } from './ActivityDialog';

export const useItemButton = (item: TripTreeItem | PlaceTreeItem): ItemButton =>
  useSelector((state: RootState) => getItemButton(state, item), shallowEqual);

/** The buttons on the page of an item. A job has none. */
export function PlanActionButtonBlock({ item }: { item: ShownItem }) {
  if (isTrip(item)) return <TripButton trip={item} />;
  return isPlace(item) ? <PlaceButtons place={item} /> : null;
}

function TripButton({ trip }: { trip: TripTreeItem }) {
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useNavigation<PlanningNavigation>();
  const button = useItemButton(trip);
  const isAsked = useSelector(({ planning }: RootState) => planning.tripConfigPopUpVisibility);
  const isStart = useSelector(({ planning }: RootState) => planning.tripStartDialog);
  const isOnView = usePageFocus();
  const close = useCallback(
    () => void dispatch(planningActions.setTripConfigPopUp(false, false)),
    [dispatch],
  );
  // Closes the dialog with the page. For a trip that was withdrawn, it would otherwise open again at the next one.
  useEffect(() => close, [close]);
  const accept = async () => {
    if (isStart) await dispatch(startTrip(trip));
    else if (await dispatch(stopTrip(trip))) navigation.popToTop();
  };
  return (
    <View testID="PlacesOfTripsView" style={styles.buttons}>
      <ActionButton
        testID="buttonID"
        iconTestID="buttonIconID"
        button={button}
        onPress={() => dispatch(planningActions.setTripConfigPopUp(true, button.kind === 'tripStart'))}
      />
      <ActivityDialog
        isTrip
        open={isAsked && isOnView}
        startTripDialog={isStart}
        activityName={trip.Displaytext}
        onAccept={() => void accept()}
        onClose={close}
      />
    </View>
  );
}

export function PlaceButtons({ place, style }: { place: PlaceTreeItem; style?: StyleProp<ViewStyle> }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isTablet = useIsTablet();
  const button = useItemButton(place);
  const app = useSelector(({ config }: RootState) => config.planning.navigationApp);
  const [destination] = getPlacesGeoLocation([place]);
  return (
    <View testID="ListItemID" style={[styles.buttons, style]}>
      <ActionButton
        testID="ButtonID"
        iconTestID="ButtonIconID"
        button={button}
        onPress={() => dispatch(pressPlaceButton(place, button.kind))}
      />
      {destination && app.action !== -1 && (
        <Button
          testID="ButtonNavigateID"
          variant="outlined"
          size="large"
          containerStyle={!isTablet && styles.wide}
          onPress={() => onPressNavigateHandler(destination.lat, destination.lon, app, t)}
        >
          {t('planningPage.buttonText.navigate', 'Navigate')}
        </Button>
      )}
    </View>
  );
}

interface ActionButtonProps {
  button: ItemButton;
  testID: string;
  iconTestID: string;
  onPress: () => void;
}

function ActionButton({ button, iconTestID, ...props }: ActionButtonProps) {
  const t = useTranslate();
  const theme = useTheme();
  const isTablet = useIsTablet();
  const { type, icon } = buttonKinds[button.kind];
  const { color } = button.disabled
    ? theme.Button.disabledTitleStyle(theme)
    : theme.Button.titleStyle(theme).contained;
  return (
    <Button
      {...props}
      size="large"
      disabled={button.disabled}
      containerStyle={!isTablet && styles.wide}
      startIcon={
        <Icon testID={iconTestID} color={color} size={20}>
          {icon}
        </Icon>
      }
    >
      {getButtonText(t, type)}
    </Button>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // Together, the buttons of a row are as wide as the phone.
  wide: { flexGrow: 1 },
});
