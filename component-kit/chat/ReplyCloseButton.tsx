/*
 * Draws a dismiss icon inside a button that passes its press to `onClose`. The button is drawn
 * even without a handler, so a parent that does not want it has to leave out the whole component.
 */
import { View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';

export function ReplyCloseButton({ onClose }: { onClose?: () => void }) {
  const theme = useTheme();
  const styles = theme.ReplyTextBubble;
  return (
    <View testID="DismissCircleViewId" style={styles.closeIconContainer}>
      <IconButton testID="DismissCircleRegularIconBtnId" onPress={onClose}>
        <Icon
          testID="DismissCircleRegularIconId"
          type="fluent"
          fontSize="small"
          style={styles.closeIconStyle(theme)}
        >
          DismissCircleRegular
        </Icon>
      </IconButton>
    </View>
  );
}
