import { StyleSheet, View, type ViewStyle } from 'react-native';

/** Browsers know no `hitSlop`: this lies unseen around a small control and takes presses for it. */
export function TouchArea() {
  return <View style={styles.area} />;
}

// Half of what the control lacks, on each side; percentages leave out its border.
const beyond = 'min(0px, calc((100% - 44px) / 2))' as ViewStyle['top'];

const styles = StyleSheet.create({
  area: { position: 'absolute', top: beyond, bottom: beyond, left: beyond, right: beyond },
});
