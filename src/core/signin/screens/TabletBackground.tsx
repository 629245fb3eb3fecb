import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

/** The band across the upper third of the page, behind the sheet. */
export function TabletBackground() {
  const { dark, main } = useTheme().colors.palette.primary;
  return (
    <View style={styles.band}>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id="signInBand" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={dark} />
            <Stop offset="1" stopColor={main} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill="url(#signInBand)" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, start: 0, end: 0, height: '33.3%' },
});
