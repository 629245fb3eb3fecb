import { StyleSheet, View, type ViewStyle } from 'react-native';

/** Browsers have no `hitSlop`. This invisible area around a small control receives presses for it. */
export function TouchArea() {
  return <View style={styles.area} />;
}

// Half of the missing size on each side. Percentages do not include the border.
const beyond = 'min(0px, calc((100% - 44px) / 2))' as ViewStyle['top'];

const styles = StyleSheet.create({
  area: { position: 'absolute', top: beyond, bottom: beyond, left: beyond, right: beyond },
});
