/*
 * Draws one row of a list, either as a plain view or, when `onPress` or `onLongPress` is given, as
 * a `Pressable`. Both forms share the same names, style list and content, which are prepared
 * first. The content is the children or, in the second version, the columns that `ThreeColumns`
 * lays out. Colours and spacing come mainly from the theme, and `ownStyles` adds what holds for
 * each row.
 */
import type { ReactNode } from 'react';
import {
  type ColorValue,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { TextOrElement } from '../layout/TextOrElement';
import { useTheme } from '../themes/useTheme';
import { chosenButton } from '../touch/chosenButton';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

/**
 * Read only in "version2"; the first version drops these values without drawing them.
 */
interface Columns {
  title?: ReactNode;
  subtitle?: ReactNode;
  leftComponent?: ReactNode;
  rightComponent?: ReactNode;
}

export interface ListItemProps
  extends ElementNames,
    Columns,
    Omit<PressableProps, 'children' | 'style' | 'disabled' | keyof ElementNames> {
  /** "version2" has three columns of its own and ignores the children. */
  version?: 'version1' | 'version2';
  /**
   * Sets the background through the theme. It is also announced by a pressable row, but only while
   * `checked` is undefined.
   */
  selected?: boolean;
  /** Makes the row an option of which only one can be chosen. */
  checked?: boolean;
  /**
   * Fades the row in both forms; there are presses to block only in the pressable one.
   */
  disabled?: boolean;
  topDivider?: boolean;
  bottomDivider?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  /** Has no effect: all rows have the same colour while pressed. */
  underlayColor?: ColorValue;
  children?: ReactNode;
}

/** A row of a list. Without `onPress` it is not a button. */
export function ListItem({
  version = 'version1',
  title,
  subtitle,
  leftComponent,
  rightComponent,
  selected = false,
  checked,
  disabled = false,
  topDivider = false,
  bottomDivider = false,
  containerStyle,
  style,
  underlayColor: _,
  testID,
  accessibilityLabel,
  children,
  ...pressableProps
}: ListItemProps) {
  const theme = useTheme();
  const { ListItem: styles, colors } = theme;
  // The fallback test ID comes after the spread, so it holds whatever `elementNames` returns.
  const names = { ...elementNames({ testID, accessibilityLabel }), testID: testID ?? 'listItem' };
  // Later entries win: `containerStyle` can replace the colour of a selected row, `style` can
  // replace both, and the disabled look comes last.
  const rowStyle = [
    ownStyles.row,
    { borderColor: colors.palette.divider },
    topDivider && ownStyles.topDivider,
    bottomDivider && ownStyles.bottomDivider,
    selected ? styles.containerStyleSelected(theme) : styles.containerStyle(theme),
    containerStyle,
    style,
    disabled && styles.disabled,
  ];
  const content =
    version === 'version2' ? (
      <ThreeColumns {...{ title, subtitle, leftComponent, rightComponent }} />
    ) : (
      children
    );

  // A long press alone is enough to make the row pressable. Of the remaining props the plain view
  // takes over only `onLayout`, so a new prop that must work on such a row has to be passed on
  // here.
  if (!pressableProps.onPress && !pressableProps.onLongPress) {
    return (
      <View {...names} onLayout={pressableProps.onLayout} style={rowStyle}>
        {content}
      </View>
    );
  }
  // `checked={false}` still makes a radio option; only undefined gives a button. The role stands
  // before `pressableProps`, so a caller can replace it, whereas the names and `disabled` stand
  // after them and cannot be replaced that way. The pressed colour follows `rowStyle` and thus
  // covers even a background set by the caller.
  return (
    <Pressable
      {...(checked === undefined
        ? { role: 'button', ...chosenButton(selected) }
        : { role: 'radio', 'aria-checked': checked })}
      {...pressableProps}
      {...names}
      disabled={disabled}
      style={({ pressed }) => [
        ownStyles.target,
        rowStyle,
        pressed && { backgroundColor: colors.tokens.surface.state.hover },
      ]}
    >
      {content}
    </Pressable>
  );
}

/**
 * The centre column is drawn even when it has no text, so it keeps its place between the outer
 * ones. The theme's subtitle spacing is applied only below a title: with "Title" the gap is 4px,
 * without it 0px.
 */
function ThreeColumns({ title, subtitle, leftComponent, rightComponent }: Columns) {
  const theme = useTheme();
  const styles = theme.ListItem;
  return (
    <View style={styles.mainContainerStyle}>
      {leftComponent && <View style={styles.leftContainerStyle}>{leftComponent}</View>}
      <View style={styles.centerContainerStyle}>
        <TextOrElement variant="body1Semibold">{title}</TextOrElement>
        {subtitle && (
          <View style={[ownStyles.subtitle, title ? styles.subtitleContainerStyle : undefined]}>
            <TextOrElement style={{ color: styles.subtitleColor(theme) }}>{subtitle}</TextOrElement>
          </View>
        )}
      </View>
      {rightComponent && <View style={styles.rightContainerStyle}>{rightComponent}</View>}
    </View>
  );
}

/**
 * The dividers set only a width, as their colour comes from the theme in `rowStyle`. `target` is
 * used by the pressable form alone and stands first there, so a later `minHeight` replaces its 44.
 */
const ownStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  target: { minHeight: 44 },
  subtitle: { maxWidth: '100%' },
  topDivider: { borderTopWidth: 1 },
  bottomDivider: { borderBottomWidth: 1 },
});
