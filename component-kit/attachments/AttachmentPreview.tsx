/*
 * Shows one entry of a list at a time, with a bar for closing, deleting and rotating, arrows to
 * step through the list and a counter. The position is local state from `usePosition`, while the
 * list belongs to the caller: deleting and rotating report an index, and the result arrives as a
 * new `list`. The position is put right during rendering, so it can follow a new `clickIndex` or a
 * list that has shrunk.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Chip } from '../basics/Chip';
import { IconButton } from '../basics/IconButton';
import { Image } from '../basics/Image';
import { Typography } from '../basics/Typography';
import { Backdrop } from '../dialogs/Backdrop';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import { AppBar } from '../layout/AppBar';
import { isRightToLeft } from '../layout/isRightToLeft';
import { useInsets } from '../overlay/useInsets';
import { useTheme } from '../themes/useTheme';
import type { AttachmentEntry } from '../types/AttachmentEntry';
import type { BackdropProps } from '../types/BackdropProps';
import { useCalmDelete } from './useCalmDelete';

/**
 * `children` is left out because the preview supplies its own content. The other backdrop props
 * are passed on.
 */
export interface AttachmentPreviewProps extends Omit<BackdropProps, 'children'> {
  list: readonly AttachmentEntry[];
  /** The index of the entry that is shown first. -1 shows nothing. */
  clickIndex: number;
  /**
   * Reaches the `Backdrop` through `backdropProps`. Even when open, nothing is drawn if there is
   * no entry at the current position.
   */
  open: boolean;
  onClose: () => void;
  /**
   * Receives the index within the current `list`, and the caller must remove that entry. Without
   * it there is no delete button.
   */
  onDelete?: (index: number) => void;
  onRotate?: (index: number) => void;
  showCount?: boolean;
  /**
   * An empty title counts as missing and gives way to the translated default.
   */
  title?: string;
}

/** Shows the attached pictures full-screen, one at a time. */
export function AttachmentPreview({
  list,
  clickIndex,
  onClose,
  onDelete,
  onRotate,
  showCount = true,
  title,
  ...backdropProps
}: AttachmentPreviewProps) {
  const theme = useTheme();
  const t = useTranslate();
  const insets = useInsets();
  const styles = theme.AttachmentPreview;
  const [position, setPosition] = usePosition(clickIndex, list.length);
  const last = list.length - 1;
  // After a deletion in the middle the position stays, and the next picture moves into it:
  // deleting index 1 of 3 leads to "2 / 2". At the end there is no next one, so it steps back.
  // Deleting the sole picture gives -1, which shows nothing.
  const remove = useCalmDelete((index) => {
    onDelete?.(index);
    if (index === last) setPosition(index - 1);
  });
  const shown = list[position];
  // Has to come after the hooks, since React needs the same hooks on each render. An index of -1
  // or past the end finds no entry and ends here.
  if (!shown) return null;

  // Only the icons swap places for right-to-left languages. The first button still lowers the
  // position and the second raises it.
  const [before, after] = isRightToLeft()
    ? ['navigate-next', 'navigate-before']
    : ['navigate-before', 'navigate-next'];

  // `backdropProps` is spread last, so an `onBackdropPress` or `onRequestClose` from the caller
  // replaces `onClose` there. The arrows are disabled at both ends, which keeps the position
  // between 0 and `last`.
  return (
    <Backdrop fullScreen onBackdropPress={onClose} onRequestClose={onClose} {...backdropProps}>
      <View style={[styles.appBarContainerStyle, { paddingTop: insets.top }]}>
        <AppBar
          placement="left"
          containerStyle={styles.appBarStyle}
          leftComponent={
            <IconButton testID="previewCloseButton" onPress={onClose}>
              <Icon>close</Icon>
            </IconButton>
          }
          centerComponent={
            <Typography variant="h6" numberOfLines={2} style={styles.titleColor(theme)}>
              {title || t('component_lib.attachment_preview.title', 'Attachment')}
            </Typography>
          }
          rightComponent={
            <View style={[styles.iconAlignment, ownStyles.actions]}>
              {onDelete && (
                <IconButton testID="previewDeleteButton" onPress={() => remove(position)}>
                  <Icon>delete</Icon>
                </IconButton>
              )}
              {onRotate && (
                <IconButton testID="previewRotateButton" onPress={() => onRotate(position)}>
                  <Icon>rotate-90-degrees-ccw</Icon>
                </IconButton>
              )}
            </View>
          }
        />
      </View>
      <View style={[styles.containerStyle, ownStyles.picture]}>
        <Image source={toSource(shown)} style={styles.attachmentStyle} />
        {list.length > 1 && (
          <>
            <IconButton
              testID="navigateBeforeButton"
              color="primary"
              size="large"
              disabled={position === 0}
              onPress={() => setPosition(position - 1)}
              style={styles.leftNavigationStyle}
            >
              <Icon>{before}</Icon>
            </IconButton>
            <IconButton
              testID="navigateNextButton"
              color="primary"
              size="large"
              disabled={position === last}
              onPress={() => setPosition(position + 1)}
              style={styles.rightNavigationStyle}
            >
              <Icon>{after}</Icon>
            </IconButton>
          </>
        )}
      </View>
      {showCount && (
        <Chip
          color="default"
          label={`${position + 1} / ${list.length}`}
          containerStyle={[ownStyles.counter, { marginBottom: insets.bottom + 8 }]}
        />
      )}
    </Backdrop>
  );
}

/** The index of the picture on screen. Changes with `clickIndex`, and when the list has become too short for it. */
function usePosition(clickIndex: number, length: number) {
  const [position, setPosition] = useState(clickIndex);
  // `useState` takes its argument on the first render alone, so the last seen `clickIndex` is kept
  // here to notice a new one.
  const [clicked, setClicked] = useState(clickIndex);
  if (clicked !== clickIndex) {
    // Setting state while rendering makes React render again at once, before the old picture could
    // appear. Without storing the new value, the condition would stay true and the rendering would
    // loop.
    setClicked(clickIndex);
    setPosition(clickIndex);
  } else if (length > 0 && position >= length) {
    // A list that went from 5 to 2 entries while index 4 was shown moves to index 1. For an empty
    // list the position is left alone, as no entry is found anyway.
    setPosition(length - 1);
  }
  return [position, setPosition] as const;
}

const toSource = ({ attachment }: AttachmentEntry) =>
  typeof attachment === 'string' ? { uri: attachment } : attachment;

const ownStyles = StyleSheet.create({
  actions: { gap: 8 },
  // In landscape, the bar and the counter need their space too.
  picture: { flexShrink: 1 },
  counter: { flexShrink: 0 },
});
