/*
 * Draws an icon in a circle, as a button or, without `onPress`, as a plain mark. The colour name
 * is first turned into a `Look`, from the table for disabled buttons or from the one for the
 * others. `content` and `styleOf` then read this look with the same pressed flag, so that icon and
 * background change together.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import type { Theme } from '../themes/themeRegistry';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { controlNames } from '../utils/controlNames';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface IconButtonProps extends ElementNames {
  /** A name from the colour table, or a colour. */
  color?: string;
  size?: 'small' | 'medium' | 'large' | 'xlarge';
  onPress?: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Left out, the icon gets no wrapper. Any number, 0 included, puts it in a View with that margin
   * at its end.
   */
  iconMarginRight?: number;
  /** The icon. Its own colour takes precedence over that of the button. */
  children?: ReactNode;
}

export function IconButton({
  color,
  size = 'medium',
  onPress,
  disabled = false,
  style,
  iconMarginRight,
  children,
  ...names
}: IconButtonProps) {
  const theme = useTheme();
  const { containerSizes, iconSize, pressable } = theme.IconButton;
  const look = disabled ? disabledLook(theme, color) : releasedLook(theme, color);
  const circle = containerSizes[size] ?? containerSizes.medium;
  const target = { width: Number(circle.width), height: Number(circle.height) };

  // The icon's own colour wins unless the button is disabled, while its own `fontSize` wins in
  // both cases. Children that are not elements, such as text, pass through unchanged.
  const colored = (icon: ReactNode, color: string) => {
    if (!isValidElement<{ color?: string; fontSize?: unknown }>(icon)) return icon;
    return copyElement(icon, {
      color: disabled ? color : (icon.props.color ?? color),
      fontSize: icon.props.fontSize ?? iconSize[size] ?? iconSize.medium,
    });
  };

  const content = (pressed: boolean) => {
    // When the button is released, or the look has no `pressedIcon`, this ends at `look.icon`.
    const color = (pressed && look.pressedIcon) || look.icon;
    const icons = Children.map(children, (icon) => colored(icon, color));
    return iconMarginRight === undefined ? (
      icons
    ) : (
      <View style={{ marginEnd: iconMarginRight }}>{icons}</View>
    );
  };
  // `flexShrink: 0` keeps the circle from being squeezed in a narrow row. The caller's style comes
  // last and can override the look.
  const styleOf = (pressed: boolean) => [
    pressable,
    circle,
    { flexShrink: 0 },
    look.iconContainer(pressed),
    style,
  ];

  // Without `onPress` this is a mark and not a button: the press goes to its parent.
  if (!onPress && !disabled) {
    return (
      <View {...elementNames(names)} style={styleOf(false)}>
        {content(false)}
      </View>
    );
  }
  // A disabled button without `onPress` also gets here, so it keeps its role and is shown as
  // disabled, not as a mark.
  return (
    <Pressable
      {...controlNames(names, false)}
      role="button"
      disabled={disabled}
      onPress={onPress}
      hitSlop={touchMargin(target)}
      style={({ pressed }) => styleOf(pressed)}
    >
      {({ pressed }) => (
        <>
          <TouchArea />
          {content(pressed)}
        </>
      )}
    </Pressable>
  );
}

/**
 * The result of both functions below. The component draws from this alone and needs no colour
 * names.
 */
interface Look {
  icon: string;
  /** Where the icon needs another colour on the pressed background. */
  pressedIcon?: string;
  iconContainer: (pressed: boolean) => ViewStyle;
}

/**
 * "primary" is another name for `contained`, and other names are looked up in the table. A text
 * that starts with "#" or "rgb" becomes the background itself, pressed or not, with the icon
 * colour of `contained`. An unknown name is drawn like no colour: clear when released, with the
 * background of `text` when pressed.
 */
function releasedLook(theme: Theme, color: string | undefined): Look {
  // The same table is read twice for its types: here by any string, below by two known keys.
  const looks: Record<string, Look> = theme.IconButton.colors(theme);
  const { contained, text } = theme.IconButton.colors(theme);
  if (color === 'primary') return contained;
  if (color !== undefined && Object.hasOwn(looks, color)) return looks[color] ?? text;
  if (color?.startsWith('#') || color?.startsWith('rgb')) {
    return { ...contained, iconContainer: () => ({ backgroundColor: color }) };
  }
  // Without a colour, the button has no background of its own.
  return { ...text, iconContainer: (pressed) => (pressed ? text.iconContainer(true) : {}) };
}

/**
 * Only three containers exist here. No colour and "text" share one, "outlined" has its own, and
 * all other colours, such as "activity", take that of `contained`. The pressed flag is ignored.
 */
function disabledLook(theme: Theme, color: string | undefined): Look {
  const { icon, text, contained, outlined } = theme.IconButton.disabled(theme);
  const container =
    color === undefined || color === 'text' ? text : color === 'outlined' ? outlined : contained;
  return { icon, iconContainer: () => container };
}
