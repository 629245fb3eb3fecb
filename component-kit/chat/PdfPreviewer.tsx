/*
 * Draws a tile whose upper part depends on `isProtected` and whose lower part is a row with an
 * icon and the file name. The same flag also selects the styles of the container and the
 * background of the name row, so the parts change together. It handles no presses itself.
 */
import { View } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { FileName } from './FileName';
import { PdfFileImage } from './PdfFileImage';
import { ProtectedPdfPreview } from './ProtectedPdfPreview';
import { type PdfVariantType, variantType } from './pdfVariantType';

export interface PdfPreviewerProps {
  /**
   * When it is missing or empty, the whole name row is left out. The check yields null and not the
   * empty string, because React Native does not accept bare strings inside a View.
   */
  fileName?: string;
  isProtected?: boolean;
  type?: PdfVariantType;
}

/** A PDF document as a tile: a drawing of a file, or a lock, over the name. */
export function PdfPreviewer({
  fileName,
  isProtected = false,
  type = variantType.PREVIEW,
}: PdfPreviewerProps) {
  const theme = useTheme();
  const styles = theme.PdfPreviewer;
  return (
    <View testID="pdfPreviewer" style={styles.container(isProtected)[type]}>
      {isProtected ? (
        <ProtectedPdfPreview />
      ) : (
        <View style={{ alignSelf: 'center' }}>
          <PdfFileImage width={120} height={120} />
        </View>
      )}
      {fileName ? (
        <View
          testID="fileNameContainerId"
          style={[
            styles.fileNameContainer,
            styles.fileNameContainerBg(theme)[isProtected ? 'protected' : 'normal'],
          ]}
        >
          <Icon
            testID="pdfIconId"
            type="fluent"
            fontSize={16}
            color={theme.colors.tokens.icon.secondary}
            style={styles.fileIcon}
          >
            DocumentPdfRegular
          </Icon>
          <View testID="previewFileNameWrapper" style={styles.fileName}>
            <FileName testID="pdfFileNameId" variant="body2" style={styles.text(theme)}>
              {fileName}
            </FileName>
          </View>
        </View>
      ) : null}
    </View>
  );
}
