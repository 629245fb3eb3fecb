import { View } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

export const sizes = { small: 'small', medium: 'medium', large: 'large' } as const;

/** "grade" is the letter of a driving grade. Both look the same: the text has the colour that belongs to the tag's. */
export const tagTypes = { grade: 'grade', default: 'default' } as const;

export interface TagProps extends ElementNames {
  label?: string;
  /** A name from the tag colours. With any other there is no background. */
  color?: string;
  size?: keyof typeof sizes;
  /** The name of an icon. */
  icon?: string;
  type?: keyof typeof tagTypes;
}

const looks = {
  large: { variant: 'body1', iconSize: 20 },
  medium: { variant: 'body2', iconSize: 16 },
  small: { variant: 'body3', iconSize: 12 },
};

export function Tag({ label, color = 'default', size = 'medium', icon, type: _, ...names }: TagProps) {
  const theme = useTheme();
  const { Tag: styles, colors } = theme;
  const { variant, iconSize } = looks[size] ?? looks.medium;
  const { tagColor, textColor } = Object.hasOwn(styles.colors, color)
    ? styles.colors[color as keyof typeof styles.colors](theme)
    : { tagColor: undefined, textColor: colors.palette.text.primary };

  return (
    <View
      {...elementNames(names)}
      style={[
        styles.container,
        { maxWidth: '100%' },
        { backgroundColor: tagColor },
        icon ? styles.icon : undefined,
      ]}
    >
      {icon && (
        <Icon fontSize={iconSize} color={textColor}>
          {icon}
        </Icon>
      )}
      <Typography
        variant={variant}
        style={[{ flexShrink: 1 }, styles.labelColor(textColor), !icon && styles.label]}
      >
        {label}
      </Typography>
    </View>
  );
}
