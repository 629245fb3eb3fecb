/*
 * Draws an attachment as a small or medium picture and, if there is a badge icon, a delete button
 * on top. The picture and the badge are separate buttons next to each other, so a tap on the badge
 * does not open the picture as well. Both report the `index` they were given, which a strip
 * therefore has to set for each entry; otherwise they all report 0.
 */
import { Pressable, View } from 'react-native';
import { TouchArea } from '../basics/TouchArea';
import { touchMargin } from '../basics/touchMargin';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ThumbnailProps } from '../types/ThumbnailProps';
import { copyElement } from '../utils/copyElement';
import { elementNames } from '../utils/elementNames';
import { AttachmentPicture } from './AttachmentPicture';

/**
 * How large the delete badge counts when its touch area is measured. On a small picture it must leave the
 * middle to the picture itself, whose preview can delete too.
 */
const badgeTargets = { small: { width: 36, height: 36 }, medium: { width: 28, height: 28 } };

/** One attachment of a strip, with a badge that deletes it. */
export function Thumbnail({
  thumbnail,
  size = 'small',
  wrapThumbnails = false,
  isLast = false,
  index = 0,
  badgeIcon,
  onDelete,
  onThumbnail,
  style,
  testID = 'thumbnail',
  accessibilityLabel,
}: ThumbnailProps) {
  const theme = useTheme();
  const { Thumbnail: styles, colors } = theme;
  // Just the two sizes exist, so whatever is not medium takes the small values.
  const isMedium = size === 'medium';
  // A string is taken as the name of an icon, an element is used as it is. Both get their colour
  // and size later through `copyElement`. Without a badge there is no delete button, even if
  // `onDelete` is given.
  const badge = typeof badgeIcon === 'string' ? <Icon>{badgeIcon}</Icon> : badgeIcon;
  // The frame takes over the corner radius of the picture, or its background would show at the
  // rounded corners.
  const { borderRadius } = styles.imageStyle(isMedium);

  // The caller's `style` comes last and can override the size, the radius and the background set
  // before it.
  return (
    <View
      style={[
        styles.thumbnailStyle(wrapThumbnails, isLast),
        styles.sizes[size],
        { borderRadius, backgroundColor: colors.palette.background.paper },
        style,
      ]}
    >
      <Pressable
        {...elementNames({ testID, accessibilityLabel })}
        role="button"
        disabled={!onThumbnail}
        onPress={() => onThumbnail?.(index)}
      >
        <AttachmentPicture attachment={thumbnail} size={size} style={styles.imageStyle(isMedium)} />
      </Pressable>
      {badge ? (
        <Pressable
          {...elementNames({ testID: 'thumbnailDeleteButton' })}
          role="button"
          disabled={!onDelete}
          onPress={() => onDelete?.(index)}
          hitSlop={touchMargin(badgeTargets[size])}
          style={styles.iconButtonStyle(theme, isMedium)}
        >
          <TouchArea {...badgeTargets[size]} />
          {copyElement(badge, {
            color: styles.badgeIconColor(theme, isMedium),
            fontSize: isMedium ? 'large' : 'small',
          })}
        </Pressable>
      ) : null}
    </View>
  );
}
