/*
 * Shows a spinner while a message is being sent, and otherwise an icon in the colour that the
 * theme has for the status. The status is also the accessibility label, as the icon alone says
 * nothing to a screen reader.
 */
import { Platform, type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { CircularProgress } from '../indicators/CircularProgress';
import { useTheme } from '../themes/useTheme';
import { MessageState } from './messageTypes';

export interface MessageStatusProps {
  /**
   * A missing status counts as `SENT`.
   */
  status?: MessageState;
  containerStyle?: StyleProp<ViewStyle>;
}

/**
 * A status without an entry, such as `SENT`, falls back to the check mark.
 */
const glyphs: Readonly<Record<string, string>> = {
  [MessageState.WAITING]: 'access-time',
  [MessageState.READ]: 'done-all',
  [MessageState.FAILED]: 'error-outline',
};

/** The delivery status of a message from the driver. */
export function MessageStatus({ status = MessageState.SENT, containerStyle }: MessageStatusProps) {
  const theme = useTheme();
  const { resize, statusIconColor } = theme.MessageStatus;
  // Widened to text keys, so that any status can be looked up; one without a colour gives
  // undefined.
  const colors: Readonly<Record<string, string>> = statusIconColor(theme);
  return (
    <View testID="messageStatus" role="img" accessibilityLabel={status} style={containerStyle}>
      {status === MessageState.SENDING ? (
        // Scaled down, because iOS has only two sizes of spinners, and both are larger.
        <CircularProgress size={16} style={Platform.OS === 'ios' && resize} />
      ) : (
        <Icon fontSize="small" color={colors[status]}>
          {glyphs[status] ?? 'check'}
        </Icon>
      )}
    </View>
  );
}
