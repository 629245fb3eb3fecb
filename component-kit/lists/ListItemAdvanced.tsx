/*
 * Draws a detailed row in up to three columns: a left component, a centre with texts and buttons,
 * and a right area with a component, an arrow or both. The row itself takes no presses; they go to
 * the buttons that `ActionButtons` makes from each entry of `actions`, or to components that the
 * caller passes in. Optional parts are left out together with their containers, so they take no
 * space.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { Chip } from '../basics/Chip';
import { Typography } from '../basics/Typography';
import { fittingText } from '../layout/fittingText';
import { TextOrElement } from '../layout/TextOrElement';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { ListItemChevron } from './ListItemChevron';

/**
 * The button is drawn even without `onPress`; it is the presence of this object that decides.
 */
interface ActionButton {
  /** The label of the button. */
  action: string;
  onPress?: () => void;
}

/**
 * One group of up to three buttons. Their order is fixed by `ActionButtons` and does not depend on
 * the order of the keys in the object.
 */
interface ListItemActions {
  mainAction?: ActionButton;
  altAction1?: ActionButton;
  altAction2?: ActionButton;
}

export interface ListItemAdvancedProps extends ElementNames {
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Applied after `containerStyle`, so it wins where both set the same property.
   */
  style?: StyleProp<ViewStyle>;
  leftComponent?: ReactNode;
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Shown after the subtitle, and not without one. */
  statusChip?: string;
  infoBlock?: ReactNode;
  bodyText?: string;
  /**
   * An empty array still draws the styled container around no buttons; undefined leaves it out.
   */
  actions?: readonly ListItemActions[];
  rightComponent?: ReactNode;
  /**
   * Off unless asked for, unlike in `ListItemAction`, where the arrow is shown by default.
   */
  showChevron?: boolean;
}

export function ListItemAdvanced({
  containerStyle,
  style,
  leftComponent,
  title,
  subtitle,
  statusChip,
  infoBlock,
  bodyText,
  actions,
  rightComponent,
  showChevron = false,
  ...names
}: ListItemAdvancedProps) {
  const theme = useTheme();
  // The subtitle colour is taken from the theme of `ListItem`, so a change there also reaches this
  // row.
  const { ListItemAdvanced: styles, ListItem: rowStyles } = theme;
  // The right area is told whether it holds a component. With one, the arrow is laid over it and
  // lets presses through; alone, the arrow needs no extra style and takes its normal place. The
  // action groups are keyed by position because they carry no identifier, so after a reorder React
  // matches them by place and not by content.
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, containerStyle, style]}>
      {leftComponent && <View style={styles.leftContainerStyle}>{leftComponent}</View>}
      <View style={styles.centerContainerStyle}>
        <TextOrElement variant="body1Semibold">{title}</TextOrElement>
        {subtitle && (
          <View style={[styles.subtitleContainerStyle, fittingText.inColumn]}>
            <TextOrElement style={[fittingText.inRow, { color: rowStyles.subtitleColor(theme) }]}>
              {subtitle}
            </TextOrElement>
            {statusChip && <Chip color="info" label={statusChip} containerStyle={styles.actionButtonStyle} />}
          </View>
        )}
        {infoBlock && <View style={styles.infoBlockContainerStyle}>{infoBlock}</View>}
        {bodyText && <Typography style={styles.bodyContainerStyle}>{bodyText}</Typography>}
        {actions && (
          <View style={[styles.actionButtonContainerStyle, ownStyles.actions]}>
            {actions.map((entry, position) => (
              <ActionButtons key={position} {...entry} />
            ))}
          </View>
        )}
      </View>
      {(showChevron || rightComponent) && (
        <View style={styles.rightContainerStyle(Boolean(rightComponent))}>
          {rightComponent}
          {showChevron && (
            <View style={rightComponent ? [styles.chevronContainerStyle, ownStyles.untouchable] : undefined}>
              <ListItemChevron style={ownStyles.chevron} />
            </View>
          )}
        </View>
      )}
    </View>
  );
}

/**
 * Returns a fragment, so the buttons of all groups become direct children of one container and
 * share its `rowGap`. The variants go from the default look through outlined to text only. The
 * main button does not get `actionButtonStyle`, which the other two and the status chip share.
 */
function ActionButtons({ mainAction, altAction1, altAction2 }: ListItemActions) {
  const { actionButtonStyle } = useTheme().ListItemAdvanced;
  return (
    <>
      {mainAction && <Button onPress={mainAction.onPress}>{mainAction.action}</Button>}
      {altAction1 && (
        <Button variant="outlined" containerStyle={actionButtonStyle} onPress={altAction1.onPress}>
          {altAction1.action}
        </Button>
      )}
      {altAction2 && (
        <Button variant="text" containerStyle={actionButtonStyle} onPress={altAction2.onPress}>
          {altAction2.action}
        </Button>
      )}
    </>
  );
}

/**
 * `marginEnd: 0` cancels the 16 that `ListItemChevron` sets for itself, since the right container
 * places the arrow here.
 */
const ownStyles = StyleSheet.create({
  actions: { rowGap: 8 },
  chevron: { marginEnd: 0 },
  // The arrow covers the right component, which must still receive its presses.
  untouchable: { pointerEvents: 'none' },
});
