/*
 * Shows an icon button whose look comes from the `TextBubbleV2` styles of the theme and whose
 * press goes straight to the caller.
 */
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';

interface MediaButtonProps {
  /**
   * Selects just the icon. Colour, size and press handling are shared by both actions.
   */
  action: 'download' | 'retry';
  onPress?: () => void;
}

/** The white button over a picture. */
export function MediaButton({ action, onPress }: MediaButtonProps) {
  const theme = useTheme();
  const { refreshButtonStyle, refreshIconStyle } = theme.TextBubbleV2;
  // The style entry is a function that yields the colour for the icon.
  const color = refreshIconStyle(theme);
  return (
    <IconButton
      testID="iconBtn"
      color="contained"
      size="large"
      onPress={onPress}
      style={refreshButtonStyle(theme)}
    >
      {action === 'download' ? (
        <Icon color={color}>get-app</Icon>
      ) : (
        <Icon type="fluent" color={color}>
          ArrowClockwiseRegular
        </Icon>
      )}
    </IconButton>
  );
}
