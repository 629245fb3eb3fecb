import { Dimensions } from 'react-native';
import { initialWindowMetrics, type Metrics } from 'react-native-safe-area-context';

/**
 * The size and the insets of the first screen. Browsers report theirs only after something is drawn, which would cost a
 * frame.
 */
export const startMetrics: Metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, ...sizeOfWindow() },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

function sizeOfWindow() {
  const { width, height } = Dimensions.get('window');
  return { width, height };
}
