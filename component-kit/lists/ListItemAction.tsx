import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { fittingText } from '../layout/fittingText';
import { TextOrElement } from '../layout/TextOrElement';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { ListItemChevron } from './ListItemChevron';

export interface ListItemActionProps extends ElementNames {
  title?: ReactNode;
  titleStyle?: StyleProp<TextStyle>;
  icon?: ReactNode;
  /** Shows an arrow at the end. True by default. */
  showChevron?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A row with an icon and a title, for a choice or an action. */
export function ListItemAction({
  title,
  titleStyle,
  icon,
  showChevron = true,
  containerStyle,
  ...names
}: ListItemActionProps) {
  const styles = useTheme().ListItemAction;
  return (
    <View {...elementNames(names)} style={[styles.containerStyle, containerStyle]}>
      <View style={[styles.leftContainer, ownStyles.title]}>
        {icon && <View style={styles.iconContainer}>{icon}</View>}
        <TextOrElement style={[fittingText.inRow, titleStyle]}>{title}</TextOrElement>
      </View>
      {showChevron && (
        <View style={styles.rightContainer}>
          <ListItemChevron style={ownStyles.chevron} />
        </View>
      )}
    </View>
  );
}

const ownStyles = StyleSheet.create({
  // Takes the space that the arrow leaves.
  title: { flexGrow: 1, flexShrink: 1 },
  chevron: { marginEnd: 0 },
});
