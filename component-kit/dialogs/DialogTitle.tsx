/*
 * Puts a title into an AppBar, between an optional close button and an optional element after it.
 * Properties not named here go to the bar after `placement`, so a caller can override the
 * placement as well. One colour from the theme serves the close icon, the title and the last
 * element, which keeps them alike.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { AppBar } from '../layout/AppBar';
import { useTheme } from '../themes/useTheme';
import type { AppBarProps } from '../types/AppBarProps';
import { copyElement } from '../utils/copyElement';

/** All other properties go to the bar. */
interface DialogTitleProps extends AppBarProps {
  title: string;
  /**
   * Runs on a press of the close button; the title bar itself hides nothing.
   */
  onClose?: () => void;
  leftIcon?: boolean;
  closeButtonTestId?: string;
  /**
   * Goes through `copyElement` with the title's colour, given both as a `color` property and as a
   * style.
   */
  rightIcon?: ReactNode;
}

export function DialogTitle({
  title,
  onClose,
  leftIcon = true,
  closeButtonTestId = 'dialogTitleCloseButton',
  rightIcon,
  ...barProps
}: DialogTitleProps) {
  const theme = useTheme();
  const { closeIconStyle, contentColor } = theme.DialogTitle;
  // `contentColor` is a function of the whole theme and not a fixed value, so it is called in each
  // render with the current theme.
  const color = contentColor(theme);

  return (
    <AppBar placement="left" {...barProps}>
      <View style={[styles.content, { backgroundColor: theme.colors.palette.background.paper }]}>
        {leftIcon && (
          <IconButton
            testID={closeButtonTestId}
            accessibilityLabel={closeButtonTestId}
            onPress={onClose}
            style={closeIconStyle}
          >
            <Icon color={color}>close</Icon>
          </IconButton>
        )}
        <Typography variant="h6" style={[styles.title, { color }]}>
          {title}
        </Typography>
        {copyElement(rightIcon, { color, style: { color } })}
      </View>
    </AppBar>
  );
}

/**
 * The side margins of -8 widen the paper-coloured box by 8 on each side, and the padding of 8
 * moves its content back in. The top margin of 4 is what leaves the band of the bar visible.
 * `minWidth: 0` lets a long title shrink beside the icons.
 */
const styles = StyleSheet.create({
  // A warning colour is only a band above the title, which would not be legible on it.
  content: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginTop: 4,
    marginHorizontal: -8,
    paddingHorizontal: 8,
  },
  title: { flex: 1, minWidth: 0, marginStart: 8, marginVertical: 8 },
});
