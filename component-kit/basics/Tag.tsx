import { View } from 'react-native';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../types/ElementNames';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

export const sizes = { small: 'small', medium: 'medium', large: 'large' } as const;

/** "grade" writes the letter of a driving grade on its strong colour. */
export const tagTypes = { grade: 'grade', default: 'default' } as const;

export interface TagProps extends ElementNames {
  label?: string;
  /** A name of the tag colours; any other has no background. */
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

export function Tag({
  label,
  color = 'default',
  size = 'medium',
  icon,
  type = 'default',
  ...names
}: TagProps) {
  const theme = useTheme();
  const { Tag: styles, colors } = theme;
  const { variant, iconSize } = looks[size] ?? looks.medium;
  const isLight = color.includes('Invert') || type === 'grade';
  const labelColor = isLight ? colors.tokens.text.contrast : colors.palette.text.primary;
  const tagColors = styles.colors;
  const tagColor = Object.hasOwn(tagColors, color)
    ? tagColors[color as keyof typeof tagColors](theme).tagColor
    : undefined;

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
        <Icon fontSize={iconSize} color={labelColor}>
          {icon}
        </Icon>
      )}
      <Typography
        variant={variant}
        style={[{ flexShrink: 1 }, styles.labelColor(labelColor), !icon && styles.label]}
      >
        {label}
      </Typography>
    </View>
  );
}
