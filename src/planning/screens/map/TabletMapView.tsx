import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { Pressable, StyleSheet, View } from 'react-native';
import { AppMap } from '@/core/map/AppMap';
import { useLetterShift } from '../lists/itemMarks';
import { getPin, layers, placeClusters, roomForPins } from './mapMarks';
import { calculateRegionToFocus, type PlaceMarker } from './placeMarkers';

interface TabletMapViewProps {
  locationsForMap: readonly PlaceMarker[];
  selectedId: number;
  isPlaceOfTrips: boolean;
  isFullScreen: boolean;
  fullScreenIconPress: () => void;
}

/** The strip of map above an item on a tablet. It can be enlarged to fill the page. */
export function TabletMapView(props: TabletMapViewProps) {
  const { locationsForMap, selectedId, isPlaceOfTrips, isFullScreen, fullScreenIconPress } = props;
  const t = useTranslate();
  const { text, background } = useTheme().colors.palette;
  const letterShift = useLetterShift(isPlaceOfTrips);
  const region = calculateRegionToFocus(locationsForMap, selectedId, undefined, true);
  const markers = locationsForMap.map((marker) => {
    const isSelected = marker.id === selectedId;
    return getPin(
      { marker, letterShift, isSelected },
      { zIndex: isSelected ? layers.givenPlace : layers.places, isClustered: true },
    );
  });
  return (
    <View testID="TabletMapView" style={isFullScreen ? styles.page : styles.strip}>
      <AppMap
        // A new region, since the office has moved, added or withdrawn a place at the edge, needs a new map.
        key={JSON.stringify(region)}
        initialRegion={region}
        markers={markers}
        clusters={placeClusters}
        mapPadding={roomForPins}
      />
      <Pressable
        testID="fullScreenMap"
        role="button"
        accessibilityLabel={
          isFullScreen
            ? t('planningPage.fabIcon.viewDetails', 'View details')
            : t('planningPage.fabIcon.viewMap', 'View map')
        }
        onPress={fullScreenIconPress}
        style={[styles.button, { backgroundColor: background.paper }]}
      >
        <Icon size={22} color={text.secondary}>
          fullscreen
        </Icon>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  strip: { height: 214 },
  button: {
    position: 'absolute',
    end: 16,
    bottom: 16,
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.3)',
  },
});
