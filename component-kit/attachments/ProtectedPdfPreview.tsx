/*
 * Draws a lock with a line below it, which is either a button that opens the document or a plain
 * notice. The presence of `onClickHandler` alone decides between them, and no password is handled
 * here.
 */
import { View } from 'react-native';
import { Button } from '../basics/Button';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';

/**
 * Without a handler there is nothing to tap, which suits places that merely show the document,
 * such as the tile of `PdfPreviewer`.
 */
export interface ProtectedPdfPreviewProps {
  /** Called when the driver wants to open the document. */
  onClickHandler?: () => void;
}

/** Shown in place of a document that needs a password. */
export function ProtectedPdfPreview({ onClickHandler }: ProtectedPdfPreviewProps) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.ProtectedPdfPreview;
  // The button calls the handler through a function of its own, so the press event is not passed
  // on to the caller.
  return (
    <View testID="protectedPdfPreview" style={styles.container(theme)}>
      <View style={styles.iconWrapper}>
        <Icon type="fluent" fontSize={36} color={styles.lockIcon(theme)}>
          LockClosedRegular
        </Icon>
      </View>
      {onClickHandler ? (
        <Button
          testID="openProtectedPdf"
          variant="text"
          titleStyle={styles.buttonTitle(theme)}
          onPress={() => onClickHandler()}
        >
          {t('component_lib.protectedPdfPreview.buttonText', 'Click to preview')}
        </Button>
      ) : (
        <Typography
          testID="protectedPreviewInfo"
          variant="body2"
          style={[{ textAlign: 'center' }, styles.info(theme)]}
        >
          {t('component_lib.protectedPdfPreview.info', 'Password protected')}
        </Typography>
      )}
    </View>
  );
}
