/*
 * Wraps the page or one layer in a view that hides its content from screen readers while it is
 * covered.
 */
import { StyleSheet, View } from 'react-native';
import type { OverlayPaneProps } from './OverlayPaneProps';

export function OverlayPane({ covered, modal = false, hidden = false, children }: OverlayPaneProps) {
  // iOS heeds the first two accessibility properties, Android the third, so covered feeds them
  // all.
  return (
    <View
      style={[modal ? StyleSheet.absoluteFill : styles.page, hidden && styles.hidden]}
      accessibilityViewIsModal={modal && !covered}
      accessibilityElementsHidden={covered}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, hidden: { display: 'none' } });
