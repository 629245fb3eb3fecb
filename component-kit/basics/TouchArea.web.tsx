import { View } from 'react-native';
import type { TouchAreaProps } from './TouchArea';
import { touchMargin } from './touchMargin';

/** Browsers know no `hitSlop`: this lies unseen around a small control and takes presses for it. */
export function TouchArea(size: TouchAreaProps) {
  const { left, right, top, bottom } = touchMargin(size);
  return <View style={{ position: 'absolute', left: -left, right: -right, top: -top, bottom: -bottom }} />;
}
