/*
 * Draws one attachment as a tile with two touch areas: the picture, which opens it, and an
 * optional badge, which deletes it. The areas are siblings and the badge comes later, so it lies
 * on top and a tap on it does not open the picture as well. Both report the `index` that the
 * parent gave.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { AttachmentSource } from '../types/AttachmentEntry';
import { controlNames } from '../utils/controlNames';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { AttachmentPicture } from './AttachmentPicture';

interface ThumbnailProps extends ElementNames {
  thumbnail?: AttachmentSource;
  size?: 'small' | 'medium';
  /** Shows the whole picture instead of its middle. */
  isWhole?: boolean;
  wrapThumbnails?: boolean;
  isLast?: boolean;
  index?: number;
  /**
   * A string is taken as the name of an icon. Without a badge there is no delete area, even if
   * `onDelete` is given.
   */
  badgeIcon?: ReactNode;
  /**
   * Without it the badge stays visible but is disabled.
   */
  onDelete?: (index: number) => void;
  onThumbnail?: (index: number) => void;
  /**
   * Applied last, so it can override the size, corners and background of the tile.
   */
  style?: StyleProp<ViewStyle>;
}

/**
 * The offset of the delete badge's touch area. For a small picture it reaches beyond the picture, so that a tap on the
 * middle still opens it.
 */
const deleteAreas = { small: { top: -20, end: -8 }, medium: { top: 0, end: 0 } };

/** An attachment with a badge that deletes it. */
export function Thumbnail({
  thumbnail,
  size = 'small',
  isWhole = false,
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
  const isMedium = size === 'medium';
  const badge = typeof badgeIcon === 'string' ? <Icon>{badgeIcon}</Icon> : badgeIcon;
  // The tile takes the corners of its picture, so that its background does not show beyond them.
  const { borderRadius } = styles.imageStyle(isMedium);
  const badgeStyle = styles.iconButtonStyle(theme, isMedium);
  const area = deleteAreas[size];

  // The theme places the badge relative to the tile, but it is drawn inside the touch area, so the
  // offset of the area is subtracted. For a small picture, whose area starts at -20, a badge meant
  // for 0 gets 20 and ends up in the same spot. The theme's `top` and `end` must be numeric, since
  // a percentage would become NaN.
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
        {...controlNames({ testID, accessibilityLabel }, false)}
        role="button"
        disabled={!onThumbnail}
        onPress={() => onThumbnail?.(index)}
      >
        <AttachmentPicture
          attachment={thumbnail}
          size={size}
          style={{ ...styles.imageStyle(isMedium), ...(isWhole && { resizeMode: 'contain' }) }}
        />
      </Pressable>
      {badge ? (
        <Pressable
          {...controlNames({ testID: 'thumbnailDeleteButton' }, false)}
          role="button"
          disabled={!onDelete}
          onPress={() => onDelete?.(index)}
          style={[ownStyles.deleteArea, area]}
        >
          <View
            style={[
              badgeStyle,
              { top: Number(badgeStyle.top) - area.top, end: Number(badgeStyle.end) - area.end },
            ]}
          >
            {copyElement(badge, {
              color: styles.badgeIconColor(theme, isMedium),
              fontSize: isMedium ? 'large' : 'small',
            })}
          </View>
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * With the offsets of a small picture, the 44 high area spans from -20 to 24, so it covers the
 * upper 24 of the tile. Sideways, 8 of its width lie outside.
 */
const ownStyles = StyleSheet.create({ deleteArea: { position: 'absolute', width: 44, height: 44 } });
