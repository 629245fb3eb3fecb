/*
 * Shows a notice with an icon, optional texts, a link, buttons and a close button, and remembers
 * by itself whether it was hidden. The type picks the icon and the colours from the theme. The
 * link and the buttons go through `act`, which hides the notice if `closeAlert` allows it and then
 * runs the caller's callback; the close button hides it in any case. The parent learns of this
 * only through the callbacks.
 */
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { IconButton } from '../basics/IconButton';
import { Link } from '../basics/Link';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

/**
 * The types with colours and an icon of their own. The prop accepts any string, and others get a
 * neutral look.
 */
type AlertType = 'info' | 'warning' | 'error' | 'success';

export interface AlertProps extends ElementNames {
  /** "info", "warning", "error" or "success". */
  type?: string;
  title?: string;
  message?: string;
  /** The label of the link below the message. */
  action?: ReactNode;
  /**
   * Runs on a press of the link, whether or not that hides the notice.
   */
  onAction?: () => void;
  actionButtons?: readonly { title: string; onPress?: () => void; disabled?: boolean }[];
  /** Shows the close button. */
  close?: boolean;
  onClose?: () => void;
  /** Whether the link and the buttons hide the notice. True by default. */
  closeAlert?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

/**
 * Its keys also decide which type names are known, so a new type needs an entry here as well as
 * its theme colours.
 */
const glyphs: Record<AlertType, string> = {
  info: 'info',
  warning: 'report-problem',
  error: 'error-outline',
  success: 'check-circle',
};

/** A notice in a page. After it was hidden, it only comes back under another `key`. */
export function Alert({
  type: typeName = 'warning',
  title,
  message,
  action,
  onAction,
  actionButtons,
  close = false,
  onClose,
  closeAlert = true,
  containerStyle,
  ...names
}: AlertProps) {
  const theme = useTheme();
  const { Alert: styles, colors } = theme;
  const [isVisible, setIsVisible] = useState(true);
  // Stays below the hooks, since React needs the same hooks to run in every render.
  if (!isVisible) return null;

  // Looks at own keys only, so a name such as "toString", which every object inherits, is not
  // taken for a type. An unknown name gives undefined: primary text colour, no background from the
  // theme and the success icon.
  const type = Object.hasOwn(glyphs, typeName) ? (typeName as AlertType) : undefined;
  const color = type ? styles.textColor(theme)[type] : colors.tokens.text.primary;
  // Returns a handler rather than running one, so it can be called during rendering. With
  // `closeAlert` false only the callback runs; without a callback the press can still hide the
  // notice.
  const act = (onPress?: () => void) => () => {
    if (closeAlert) setIsVisible(false);
    onPress?.();
  };

  return (
    <View
      {...elementNames(names)}
      role="alert"
      style={[
        styles.containerStyle,
        type && { backgroundColor: styles.containerBackgroundColor(theme)[type] },
        containerStyle,
      ]}
    >
      <Icon color={type && styles.iconColor(theme)[type]}>{type ? glyphs[type] : glyphs.success}</Icon>
      <View style={styles.childContainerStyle}>
        {title && (
          <Typography variant="body1Bold" style={[{ color }, message ? styles.titleStyle : undefined]}>
            {title}
          </Typography>
        )}
        {message && (
          <Typography variant="body2" style={[{ color }, styles.messageStyle]}>
            {message}
          </Typography>
        )}
        {action && (
          <Link testID="alertAction" style={[{ color }, styles.linkStyle]} onClick={act(onAction)}>
            {action}
          </Link>
        )}
        {actionButtons && (
          <View style={[styles.actionButtonsStyle, ownStyles.wrapping]}>
            {actionButtons.map(({ title: label, onPress, disabled }, position) => (
              <Button
                key={position}
                variant="outlined"
                width="auto"
                disabled={disabled}
                containerStyle={position > 0 && ownStyles.nextButton}
                onPress={act(onPress)}
              >
                {label}
              </Button>
            ))}
          </View>
        )}
      </View>
      {close && (
        <IconButton
          size="small"
          testID="alertCloseButton"
          style={styles.closeStyle}
          onPress={() => {
            // Does not ask `closeAlert`, which covers only the link and the buttons.
            setIsVisible(false);
            onClose?.();
          }}
        >
          <Icon style={styles.iconStyle(theme)}>close</Icon>
        </IconButton>
      )}
    </View>
  );
}

const ownStyles = StyleSheet.create({
  wrapping: { flexWrap: 'wrap', rowGap: 8 },
  nextButton: { marginStart: 8 },
});
