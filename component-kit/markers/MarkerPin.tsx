/*
 * Draws a pin in a fixed field of 63 by 80 units, which MarkerCanvas scales into the box that the
 * theme gives for the size, variant and selection. Shapes go into the SVG drawing, while icons,
 * letters and the badge symbol are laid over it by MarkerSpot in the same units. The tip
 * calculation repeats the canvas's scaling and must change together with it and the path.
 */
import { View } from 'react-native';
import { Circle, Ellipse, Path } from 'react-native-svg';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { markerTheme } from '../themes/components/markerTheme';
import { useTheme } from '../themes/useTheme';
import { copyElement } from '../utils/copyElement';
import { CarShape } from './CarShape';
import { MarkerCanvas } from './MarkerCanvas';
import type { MarkerProps } from './MarkerProps';
import { MarkerSpot } from './MarkerSpot';

/** A circle around (33.5, 35.8786) that ends in a point below it. */
const pin = 'M19.3 55.85A24.5 24.5 0 1 1 47.7 55.85L33.64 65.99z';
const field = { width: 63, height: 80 };

/** The position that a pin points to, relative to the middle of its upper edge. A selected pin has a dot there. */
export function pinTip(size: 'small' | 'medium', selected: boolean): { x: number; y: number } {
  // Reads markerTheme itself and not the hook's theme, so it can run outside a component.
  const box = markerTheme.sizes[size].static[selected ? 'selected' : 'default'];
  const scale = Math.min(box.width / field.width, box.height / field.height);
  // The drawing is centred in the box, so the tip is measured from the middle: x is 33.5 - 63 / 2
  // = 2 units. In a box of 63 by 100 the scale is 1, and an unselected tip lies at 50 + (66 - 40)
  // = 76.
  return { x: 2 * scale, y: box.height / 2 + ((selected ? 72 : 66) - field.height / 2) * scale };
}

export function MarkerPin({
  variant = 'static',
  size = 'small',
  selected = false,
  icon,
  iconColor,
  markerBackgroundColor,
  strokeColor,
  showStatus = false,
  statusIcon,
  statusIconColor,
  statusBackgroundColor,
}: MarkerProps) {
  const { Marker: styles, colors } = useTheme();
  const { palette } = colors;
  const isDynamic = variant === 'dynamic';
  // Dark pins have no outline by default, and their icon takes the contrast colour instead of the
  // text colour.
  const isDark = isDynamic || selected;
  const hasBadge = isDynamic || showStatus;

  const darkFill = isDynamic ? palette.primary.main : palette.text.primary;
  const badgeFill = isDynamic ? palette.text.primary : palette.success.main;
  // Later shapes cover earlier ones, so the badge comes last. The car fills the place of a missing
  // icon, for which PinContent renders nothing.
  const drawing = (
    <>
      {selected && (
        <Ellipse cx={33.5} cy={72.1191} rx={3.0625} ry={3.0625} fill={markerBackgroundColor ?? darkFill} />
      )}
      <Path
        fillRule="evenodd"
        d={pin}
        fill={markerBackgroundColor ?? (isDark ? darkFill : palette.background.paper)}
      />
      {isDynamic && !icon && <CarShape x={19} y={28} color={iconColor ?? palette.info.contrastText} />}
      {hasBadge && <Circle cx={14} cy={14} r={14} fill={statusBackgroundColor ?? badgeFill} />}
    </>
  );

  // A size that the theme does not know falls back to the small boxes.
  const boxes = (styles.sizes[size] ?? styles.sizes.small)[variant];
  return (
    <MarkerCanvas
      box={selected ? boxes.selected : boxes.default}
      field={field}
      outline={strokeColor ?? (isDark ? undefined : palette.text.primary)}
      drawing={drawing}
    >
      <PinContent icon={icon} isDark={isDark} iconColor={iconColor} />
      {hasBadge && (
        <MarkerSpot
          field={field}
          at={styles.statusIconPosition(variant, statusIcon)}
          size={{ width: isDynamic && !statusIcon ? 21 : 16, height: 16 }}
        >
          {statusIcon ? (
            copyElement(statusIcon, {
              containerStyle: styles.iconContainerStyle,
              size: styles.statusIconSize,
              ...(statusIconColor !== undefined && { color: statusIconColor }),
            })
          ) : (
            <Icon
              type="material"
              size={styles.statusIconSize}
              color={statusIconColor ?? (isDynamic ? palette.background.paper : palette.success.contrastText)}
            >
              {isDynamic ? 'near-me' : 'done'}
            </Icon>
          )}
        </MarkerSpot>
      )}
    </MarkerCanvas>
  );
}

function PinContent({
  icon,
  isDark,
  iconColor,
}: Pick<MarkerProps, 'icon' | 'iconColor'> & { isDark: boolean }) {
  const theme = useTheme();
  const { palette } = theme.colors;
  const { iconPosition, iconTextContainer, iconText, iconContainerStyle } = theme.Marker;
  if (!icon) return null;
  // Letters get a wider spot, 35 units instead of 22, and a text style from the theme. An element
  // is copied with a colour, where iconColor wins over the default.
  const isText = typeof icon === 'string' || typeof icon === 'number';
  return (
    <MarkerSpot field={field} at={iconPosition(isText)} size={{ width: isText ? 35 : 22, height: 22 }}>
      {isText ? (
        <View style={iconTextContainer}>
          <Typography variant="body1Bold" style={iconText(theme, isDark, iconColor)}>
            {icon}
          </Typography>
        </View>
      ) : (
        copyElement(icon, {
          style: iconContainerStyle,
          color: iconColor ?? (isDark ? palette.info.contrastText : palette.text.primary),
        })
      )}
    </MarkerSpot>
  );
}
