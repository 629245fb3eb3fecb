import { View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { elementNames } from '../utils/elementNames';

export function ReplyCloseButton({ onClose }: { onClose?: () => void }) {
  const theme = useTheme();
  const styles = theme.ReplyTextBubble;
  return (
    <View {...elementNames({ testID: 'DismissCircleViewId' })} style={styles.closeIconContainer}>
      <IconButton {...elementNames({ testID: 'DismissCircleRegularIconBtnId' })} onPress={onClose}>
        <Icon
          {...elementNames({ testID: 'DismissCircleRegularIconId' })}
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
