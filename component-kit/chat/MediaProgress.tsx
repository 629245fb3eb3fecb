import { View } from 'react-native';
import { LabelCircularProgress } from '../indicators/LabelCircularProgress';
import { useTheme } from '../themes/useTheme';

/** How much of a picture has arrived, over the picture. */
export function MediaProgress({ value }: { value?: number }) {
  const { TextBubbleV2: styles } = useTheme();
  return (
    <View testID="imageProgressView" style={styles.progressBarView}>
      <LabelCircularProgress value={value} />
    </View>
  );
}
