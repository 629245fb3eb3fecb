/*
 * Shows a person or thing as a round avatar: an icon if one is given, otherwise a picture,
 * otherwise initials. The content is built once and then placed in a plain view, or in a pressable
 * one when there is an onPress. One diameter drives everything else, from the corner radius and
 * icon size to the font size of the initials and the size of the edit mark.
 */
import { type ReactNode, useState } from 'react';
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { KitGlyph } from '../icons/KitGlyph';
import { largestInCircle } from '../layout/fittingText';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface AvatarProps extends ElementNames {
  /**
   * A number is the diameter in pixels; the names are looked up in the theme.
   */
  size?: 'small' | 'medium' | 'large' | number;
  source?: ImageSourcePropType;
  /** Initials, shown without a picture. */
  title?: string;
  /**
   * A fontSize in here replaces the one derived from the diameter.
   */
  titleStyle?: StyleProp<TextStyle>;
  /**
   * With the type 'icomoon' the name is that of a drawing; with other types it is resolved by
   * Icon.
   */
  icon?: { name: string; type?: string };
  iconStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  /** Has no effect: every avatar is round. */
  variant?: string;
  /** Adds a mark that the picture can be changed. */
  isEdit?: boolean;
  onPress?: () => void;
  /** Another way to give the initials. */
  children?: ReactNode;
}

export function Avatar({
  size = 'medium',
  source,
  title,
  titleStyle,
  icon,
  iconStyle,
  containerStyle,
  variant: _,
  isEdit = false,
  onPress,
  children,
  ...names
}: AvatarProps) {
  const theme = useTheme();
  const { sizes } = theme.Avatar;
  const { surface, icon: iconColors } = theme.colors.tokens;
  // A size name that the theme does not know falls back to medium.
  const diameter = typeof size === 'number' ? size : (sizes[size] ?? sizes.medium);
  const circle = { width: diameter, height: diameter, borderRadius: diameter / 2 };

  // The title wins over children. The element is handed to Picture, which renders it only when
  // there is no image to show.
  const initials = <Initials diameter={diameter} style={titleStyle} text={title ?? children} />;
  // An icon takes 60 percent of the diameter, rounded: 56 gives 34. The key on Picture starts it
  // afresh for another source, which clears an earlier loading failure.
  const content = (
    <>
      {icon ? (
        <AvatarIcon
          {...icon}
          size={Math.round(diameter * 0.6)}
          color={iconColors.contrast}
          style={iconStyle}
        />
      ) : (
        <Picture key={pictureKey(source)} source={source} style={circle} instead={initials} />
      )}
      {isEdit && <EditMark diameter={diameter} />}
    </>
  );

  // The container style comes last, so a caller can override the background and even the size of
  // the circle.
  const style = [ownStyles.circle, circle, { backgroundColor: surface.neutral.hover }, containerStyle];
  if (!onPress) {
    return (
      <View {...elementNames(names)} style={style}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      {...controlNames(names, !icon && !source && Boolean(title ?? children))}
      role="button"
      onPress={onPress}
      hitSlop={touchMargin(circle)}
      style={({ pressed }) => [style, pressed && ownStyles.pressed]}
    >
      <TouchArea />
      {content}
    </Pressable>
  );
}

/**
 * Two source objects with the same uri give the same key, so a new object on each render does not
 * reload the picture or forget that it failed.
 */
function pictureKey(source: ImageSourcePropType | undefined): string {
  return typeof source === 'object' && 'uri' in source ? String(source.uri) : String(source);
}

interface PictureProps {
  source?: ImageSourcePropType;
  style: { width: number; height: number; borderRadius: number };
  instead: ReactNode;
}

/** Shows the initials when the picture is missing or cannot be loaded. */
function Picture({ source, style, instead }: PictureProps) {
  const [hasFailed, setFailed] = useState(false);
  // An object with an empty or undefined uri counts as missing, so no image is attempted for it.
  const isMissing = !source || (typeof source === 'object' && 'uri' in source && !source.uri);
  if (isMissing || hasFailed) return instead;
  // A loading error switches to the initials, and they stay until the key changes.
  return <Image source={source} onError={() => setFailed(true)} style={[ownStyles.picture, style]} />;
}

interface InitialsProps {
  diameter: number;
  style?: StyleProp<TextStyle>;
  text: ReactNode;
}

function Initials({ diameter, style, text }: InitialsProps) {
  const { colors } = useTheme();
  // Without a size in the style, the letters are 40 percent of the diameter: 56 gives a font size
  // of 22.4 and a line height of about 31.4.
  const fontSize = StyleSheet.flatten(style)?.fontSize ?? diameter * 0.4;
  return (
    <Typography
      numberOfLines={1}
      maxFontSizeMultiplier={largestInCircle}
      style={[{ color: colors.tokens.text.contrast, fontSize, lineHeight: fontSize * 1.4 }, style]}
    >
      {text}
    </Typography>
  );
}

interface AvatarIconProps {
  name: string;
  type?: string;
  size: number;
  color: string;
  style?: StyleProp<TextStyle>;
}

function AvatarIcon({ name, type, size, color, style }: AvatarIconProps) {
  // The colour in the icon style wins over the contrast colour from the avatar.
  const ink = StyleSheet.flatten(style)?.color ?? color;
  if (type === 'icomoon') return <KitGlyph name={name} size={size} color={ink} style={style} />;
  // The style is flattened because Icon reads the colour of an array from its first entry only.
  return (
    <Icon type={type} fontSize={size} color={ink} style={StyleSheet.flatten(style)}>
      {name}
    </Icon>
  );
}

function EditMark({ diameter }: { diameter: number }) {
  const { Avatar: styles, colors } = useTheme();
  const { small, medium, large } = styles.editSizes;
  // Compares the actual diameter with the theme's named sizes, so numeric sizes get a fitting mark
  // too: anything from large upwards has the large mark, anything below medium the small one.
  const size = diameter >= styles.sizes.large ? large : diameter >= styles.sizes.medium ? medium : small;
  return (
    <View
      testID="avatarEditMark"
      style={[
        ownStyles.mark,
        { width: size, height: size, borderRadius: size / 2 },
        { backgroundColor: colors.tokens.primaryAction.default },
      ]}
    >
      <Svg width={size * 0.65} height={size * 0.65} viewBox="0 0 24 24">
        <Path
          fill={colors.tokens.icon.contrast}
          d="M3 17.2V21h3.8L17.3 10.5l-3.8-3.8zM14.9 5.3l3.8 3.8 1.7-1.7a1.5 1.5 0 0 0 0-2.1l-1.7-1.7a1.5 1.5 0 0 0-2.1 0z"
        />
      </Svg>
    </View>
  );
}

/**
 * Picture and mark are positioned absolutely, so neither shifts the centred content. The mark uses
 * end rather than right, and so changes sides with the reading direction.
 */
const ownStyles = StyleSheet.create({
  circle: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  picture: { position: 'absolute', top: 0, start: 0 },
  mark: { position: 'absolute', end: 0, bottom: 0, alignItems: 'center', justifyContent: 'center' },
});
