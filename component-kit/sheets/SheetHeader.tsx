/*
 * Draws the top of the sheet: a close button, the title with an optional subtitle, and an optional
 * link at the end. It holds no state, and both controls only call back. `variant` is passed to the
 * theme, which styles the header row and the title by it.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Link } from '../basics/Link';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';

interface SheetHeaderProps {
  variant?: string;
  title?: string;
  subTitle?: string;
  /**
   * Without this text the link is not drawn, and `onActionPress` can't be reached.
   */
  actionButtonText?: string;
  onActionPress?: () => void;
  /**
   * Called without the press event. The header stays until the caller closes the sheet.
   */
  onClose?: () => void;
}

export function SheetHeader({
  variant,
  title,
  subTitle,
  actionButtonText,
  onActionPress,
  onClose,
}: SheetHeaderProps) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  return (
    <View style={[ownStyles.row, styles.headerStyle(variant)]}>
      <View style={[styles.headerTextStyle, ownStyles.texts]}>
        <IconButton
          color="outlined"
          testID="BottomSheetClose"
          style={styles.closeButtonContainerStyle(theme)}
          onPress={() => onClose?.()}
        >
          <Icon color={styles.closeButtonColor(theme)}>close</Icon>
        </IconButton>
        <View style={ownStyles.texts}>
          <Typography variant="h6" style={styles.titleStyle(theme, variant)}>
            {title}
          </Typography>
          {subTitle && (
            <Typography variant="body2" style={styles.subTextStyle(theme)}>
              {subTitle}
            </Typography>
          )}
        </View>
      </View>
      {actionButtonText && (
        <Link testID="BottomSheetAction" style={styles.actionStyle(theme)} onClick={() => onActionPress?.()}>
          {actionButtonText}
        </Link>
      )}
    </View>
  );
}

/**
 * `texts` is used on the outer group and on the inner column, because both have to be able to
 * shrink before a long title wraps instead of pushing the link out.
 */
const ownStyles = StyleSheet.create({
  row: { alignSelf: 'stretch', alignItems: 'center', paddingEnd: 16, paddingBottom: 8 },
  texts: { flexShrink: 1, minWidth: 0 },
});
