/*
 * Draws a document as a tile: a lock notice, a PDF drawing or a general document icon, with the
 * file name below if there is one. Protection is checked first and `isPdf` second, while the theme
 * supplies the size and colors for each case. The PDF drawing consists of vector paths that
 * `PdfFileImage` stacks on each other.
 */
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { type PdfVariantType, variantType } from '../chat/messageTypes';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { FileName } from './FileName';
import { ProtectedPdfPreview } from './ProtectedPdfPreview';

/**
 * This path and the ones below share the coordinates of the `viewBox` in `PdfFileImage`, 75.32 by
 * 92.604, so they can only be moved or scaled together.
 */
const page =
  'M9.6 0h40.1c1.4 0 2.6.5 3.6 1.4L74 21.2c.9.9 1.32 2 1.32 3.2V83a9.6 9.6 0 0 1-9.6 9.604H9.6A9.6 9.6 0 0 1 0 83V9.6A9.6 9.6 0 0 1 9.6 0z';
/**
 * Lies 3.1 units inside `page`. What stays visible of `page` around it forms the colored border.
 */
const pageFace =
  'M9.6 3.1h39.6c.8 0 1.4.2 1.9.7l20.2 19.3c.6.6.92 1.2.92 2V83a6.5 6.5 0 0 1-6.5 6.5H9.6A6.5 6.5 0 0 1 3.1 83V9.6a6.5 6.5 0 0 1 6.5-6.5z';
/** One line with three loops. */
const symbol =
  'M37 19c-5.5-.5-2.6 11.5 4.4 19 4.4 4.7 13.1 8.6 14.1 5 .9-3.6-8.5-4.5-17.5-2.6-9.5 2-19.5 6.6-19.7 11.1-.2 3.8 5.7 4.3 10.7-3.7C34.5 39 42.5 19.5 37 19z';
const letters =
  'M22.5 65.2h5.2a4.4 4.4 0 0 1 0 8.8h-2.4v5.3h-2.8zM25.3 67.7v3.8h2.2a1.9 1.9 0 0 0 0-3.8z' +
  'M33.8 65.2h3.5a7.05 7.05 0 0 1 0 14.1h-3.5zM36.6 67.8v8.9h.7a4.45 4.45 0 0 0 0-8.9z' +
  'M46.4 65.2h6.4v2.6h-3.6v3.1h3.2v2.5h-3.2v5.9h-2.8z';

export interface PdfPreviewerProps {
  /**
   * If it is missing or empty, the row with the small icon is left out as well.
   */
  fileName?: string;
  /**
   * Replaces the large drawing by the lock notice, whatever `isPdf` says. The small icon beside
   * the name still follows `isPdf`.
   */
  isProtected?: boolean;
  /** Other documents have no drawing of their own. */
  isPdf?: boolean;
  /**
   * Selects one of the container styles that the theme has for protected or unprotected documents.
   */
  type?: PdfVariantType;
}

/** A document as a tile: a drawing of a file or a lock above the name. */
export function PdfPreviewer({
  fileName,
  isProtected = false,
  isPdf = true,
  type = variantType.PREVIEW,
}: PdfPreviewerProps) {
  const theme = useTheme();
  const styles = theme.PdfPreviewer;
  // `ProtectedPdfPreview` gets no handler here, so the tile shows its notice and not its button.
  return (
    <View testID="pdfPreviewer" style={styles.container(isProtected)[type]}>
      {isProtected ? (
        <ProtectedPdfPreview />
      ) : (
        <View style={{ alignSelf: 'center' }}>
          {isPdf ? (
            <PdfFileImage width={120} height={120} />
          ) : (
            <Icon type="fluent" fontSize={120} color={theme.colors.tokens.icon.secondary}>
              DocumentRegular
            </Icon>
          )}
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
            {isPdf ? 'DocumentPdfRegular' : 'DocumentRegular'}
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

interface PdfFileImageProps {
  width?: number;
  height?: number;
}

/** The drawing of a PDF file. */
function PdfFileImage({ width = 150, height = 170 }: PdfFileImageProps) {
  // The drawing keeps its proportions: at 120 by 120 it is scaled by 120 / 92.604, about 1.3, and
  // is some 98 wide, centered. Later paths cover earlier ones, so the order matters. With the
  // even-odd rule, a contour inside another one becomes a hole in the letters.
  return (
    <Svg width={width} height={height} viewBox="0 0 75.32 92.604">
      <Path d={page} fill="#ff2116" />
      <Path d={pageFace} fill="#f5f5f5" />
      <Path d={symbol} fill="none" stroke="#ff2116" strokeWidth={3} strokeLinejoin="round" />
      <Path d={letters} fill="#2c2c2c" fillRule="evenodd" />
    </Svg>
  );
}
