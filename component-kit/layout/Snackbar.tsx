import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { fittingText } from './fittingText';

/** The layouts of a snack bar. */
const variants = {
  default: 'default',
  singleLine: 'singleLine',
  multiLine: 'multiLine',
  longerAction: 'longerAction',
} as const;

type SnackbarVariant = keyof typeof variants;

export type SnackbarCloseReason = 'timeout' | 'clickaway' | 'actionclick';

export interface SnackbarProps extends ElementNames {
  /** The bar is shown while this is true. The caller has to close it. */
  open: boolean;
  message: string;
  onClose?: (event: { reason: SnackbarCloseReason }) => void;
  action?: string;
  /** Called at the press. `onClose` is called when the bar has closed. */
  onAction?: () => void;
  closeButtonAvailable?: boolean;
  autoHideDuration?: number;
  variant?: SnackbarVariant;
  containerStyle?: StyleProp<ViewStyle>;
}

/** Milliseconds that the bar takes to open, and to close. */
const phase = 500;

/** A short message on the page. Calls `onClose` at most once each time that it is shown. */
export function Snackbar({ open, ...props }: SnackbarProps) {
  return open ? <OpenSnackbar {...props} /> : null;
}

function OpenSnackbar({
  message,
  onClose,
  action,
  onAction,
  closeButtonAvailable = false,
  autoHideDuration = 4000,
  variant = variants.singleLine,
  containerStyle,
  ...names
}: Omit<SnackbarProps, 'open'>) {
  const theme = useTheme();
  const styles = theme.Snackbar;
  const close = useCloseReport(autoHideDuration, onClose);
  const isLongerAction = variant === variants.longerAction;
  const hasButtons = Boolean(action) || closeButtonAvailable;

  return (
    <View
      {...elementNames(names)}
      aria-live="polite"
      style={[styles.containerStyle(theme), styles.variantContainerStyle[variant], containerStyle]}
    >
      <View
        style={[
          styles.animatedVariantViewStyle(isLongerAction),
          styles.animatedViewStyle,
          !isLongerAction && ownStyles.wrapping,
          !hasButtons && styles.noActionStyle,
        ]}
      >
        <Typography
          style={[
            fittingText.inRow,
            variant !== variants.default && [styles.messageStyle, ownStyles.message],
            { color: styles.messageColor(theme) },
          ]}
        >
          {message}
        </Typography>
        <View
          style={[styles.actionContainerStyle, ownStyles.actions, isLongerAction && styles.longerActionStyle]}
        >
          {action && (
            <Button
              variant="text"
              testID="snackbarActionButton"
              titleStyle={styles.actionButtonStyle(theme)}
              onPress={() => {
                onAction?.();
                close('actionclick');
              }}
            >
              {action}
            </Button>
          )}
          {closeButtonAvailable && (
            <IconButton
              testID="snackbarCloseButton"
              accessibilityLabel="snackbarCloseButton"
              style={styles.actionIconButton}
              onPress={() => close('clickaway')}
            >
              <Icon style={styles.actionIconStyle(theme)}>close</Icon>
            </IconButton>
          )}
        </View>
      </View>
    </View>
  );
}

/** Closes the bar after its time. Returns the function that closes it earlier after a press. */
function useCloseReport(autoHideDuration: number, onClose: SnackbarProps['onClose']) {
  const [reason, setReason] = useState<SnackbarCloseReason>();
  const isReported = useRef(false);

  const report = useEffectEvent((cause: SnackbarCloseReason) => {
    if (isReported.current) return;
    isReported.current = true;
    onClose?.({ reason: cause });
  });

  const countDown = useEffectEvent(() => {
    const closing = Math.min(phase, autoHideDuration);
    return setTimeout(() => report('timeout'), phase + autoHideDuration + closing);
  });

  useEffect(() => {
    const timer = reason ? setTimeout(() => report(reason), phase) : countDown();
    return () => clearTimeout(timer);
  }, [reason]);

  // Only the first press counts, even if the bar is closing already.
  return (pressed: SnackbarCloseReason) => setReason((first) => first ?? pressed);
}

const ownStyles = StyleSheet.create({
  // The buttons wrap below the message when they would leave it too little space.
  wrapping: { flexWrap: 'wrap' },
  message: { minWidth: 160 },
  actions: { marginStart: 'auto' },
});
