/*
 * Draws a titled set of attachment thumbnails, either as a horizontally scrolling row with an add
 * button or as a grid without one. It holds no list of its own: taps leave through callbacks that
 * carry an index into `thumbnailList`, and the caller answers with a new list. Deletions pass
 * through `useCalmDelete` first, while opening a picture and the links of the title row report
 * directly.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Link } from '../basics/Link';
import { Typography } from '../basics/Typography';
import type { Translate } from '../i18n/TranslateContext';
import { useTranslate } from '../i18n/TranslateContext';
import { useTheme } from '../themes/useTheme';
import type { AttachmentEntry } from '../types/AttachmentEntry';
import { Thumbnail } from './Thumbnail';
import { useCalmDelete } from './useCalmDelete';

export interface AttachedThumbnailProps {
  /**
   * Decides the noun in the grid's title and whether "Change" can appear; images have no "Change"
   * link even with `showChange`.
   */
  type?: 'image' | 'document';
  label?: string;
  /**
   * The position in this list is what the callbacks report, so the caller must apply an index to
   * the same list that it passed in.
   */
  thumbnailList?: readonly AttachmentEntry[];
  /** Shows larger pictures in a grid, instead of a single row with a button that adds one. */
  wrapThumbnails?: boolean;
  /** For documents: shows the link that changes the document type. */
  showChange?: boolean;
  /** The icon of the button that adds a picture. */
  icon?: ReactNode;
  /**
   * Called by the button of the row. The grid has no such button, so there it has no effect.
   */
  onIcon?: () => void;
  /**
   * Without a badge, `Thumbnail` leaves out the whole delete area, and `onDelete` cannot be
   * reached.
   */
  badgeIcon?: ReactNode;
  /**
   * Without it the badges are still drawn, but they are disabled.
   */
  onDelete?: (index: number) => void;
  handleAttachmentPress?: (index: number) => void;
  /**
   * Reports the wish alone; the caller does the work. "removeAll" is offered from two entries on.
   */
  onAction?: (kind: 'change' | 'removeAll') => void;
}

/** The pictures or scanned pages that the driver is about to send. */
export function AttachedThumbnail({
  type = 'image',
  label = '',
  thumbnailList = [],
  wrapThumbnails = false,
  showChange = true,
  icon,
  onIcon,
  badgeIcon,
  onDelete,
  handleAttachmentPress,
  onAction,
}: AttachedThumbnailProps) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.AttachedThumbnail;
  const count = thumbnailList.length;
  // One guard serves all thumbnails, so a quick second tap is ignored even if it lands on another
  // badge. The hook has to run on each render, which is why `remove` exists even without
  // `onDelete`; the thumbnails get `onDelete && remove`, so that their badges are disabled in that
  // case.
  const remove = useCalmDelete((index) => onDelete?.(index));
  // The row takes the free space and the label only its own width, so that "Change" follows right after it.
  const { flex, ...labelStyle } = styles.labelStyle(theme);

  // The index can serve as the key because `Thumbnail` keeps no state: after a deletion the
  // remaining tiles just receive the next attachment.
  return (
    <View style={styles.containerStyle(theme, wrapThumbnails)}>
      <View style={[styles.titleContainerStyle(type, wrapThumbnails), ownStyles.titleRow]}>
        <View style={[{ flex }, ownStyles.title]}>
          <Typography variant="body2" style={labelStyle}>
            {`${label} (${wrapThumbnails ? countInWords(count, type, t) : twoDigits(count)})${
              wrapThumbnails && type === 'document' ? ' ' : ''
            }`}
          </Typography>
          {type === 'document' && showChange && (
            <>
              <Typography variant="body2" style={labelStyle}>
                {' • '}
              </Typography>
              <Link
                testID="thumbnailChangeDocumentButton"
                variant="body2"
                onClick={() => onAction?.('change')}
              >
                {t('component_lib.attached_thumbnail.change', 'Change')}
              </Link>
            </>
          )}
        </View>
        {count > 1 && (
          <Link testID="thumbnailRemoveAllButton" variant="body2" onClick={() => onAction?.('removeAll')}>
            {t('component_lib.attached_thumbnail.remove_all', 'Remove all')}
          </Link>
        )}
      </View>
      <View style={[styles.thumbnailContainerStyle, !wrapThumbnails && ownStyles.pictures]}>
        {!wrapThumbnails && (
          <IconButton
            testID="thumbnailAddAttachmentButton"
            color="outlined"
            style={styles.iconButtonStyle}
            onPress={onIcon}
          >
            {icon}
          </IconButton>
        )}
        <ScrollView
          horizontal={!wrapThumbnails}
          keyboardShouldPersistTaps="always"
          style={!wrapThumbnails && ownStyles.row}
          contentContainerStyle={[
            styles.thumbnailScrollStyle(wrapThumbnails),
            !wrapThumbnails && ownStyles.roomForThumbs,
          ]}
        >
          {thumbnailList.map(({ attachment }, index) => (
            <Thumbnail
              key={index}
              index={index}
              thumbnail={attachment}
              size={wrapThumbnails ? 'medium' : 'small'}
              badgeIcon={badgeIcon}
              wrapThumbnails={wrapThumbnails}
              isLast={index === count - 1}
              onDelete={onDelete && remove}
              onThumbnail={handleAttachmentPress}
            />
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

/**
 * For the title of the row: 3 becomes "03", 12 stays "12", and 0 is kept as a single digit.
 */
const twoDigits = (count: number) => (count === 0 ? '0' : String(count).padStart(2, '0'));

/**
 * For the title of the grid. The number stands before a translated noun, with separate keys for
 * one and for several: 2 gives "2 pages" for documents and "2 pictures" for images.
 */
function countInWords(count: number, type: 'image' | 'document', t: Translate): string {
  if (type === 'document') {
    return count > 1
      ? `${count} ${t('component_lib.attached_thumbnail.pages', 'pages')}`
      : `${count} ${t('component_lib.attached_thumbnail.page', 'page')}`;
  }
  return count > 1
    ? `${count} ${t('component_lib.attached_thumbnail.pictures', 'pictures')}`
    : `${count} ${t('component_lib.attached_thumbnail.picture', 'picture')}`;
}

/**
 * `pictures`, `row` and `roomForThumbs` apply to the row alone. The upper space is padding inside
 * the scrolled content, because a scroll view clips what reaches beyond its edge.
 */
const ownStyles = StyleSheet.create({
  // High enough for the links.
  titleRow: { alignItems: 'center', minHeight: 44, gap: 16 },
  pictures: { alignItems: 'flex-end' },
  // The delete badges of small pictures reach into this space.
  row: { marginTop: -4 },
  roomForThumbs: { paddingTop: 16 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
