/*
 * Draws the filter: a scrolling group of radio rows with two buttons below it. The checked row is
 * not stored here. A press reports the row's key through `setRadio`, and the mark moves once the
 * caller passes that key back as `checkedRadio`. Both buttons only call back, so applying or
 * resetting the filter and closing the sheet are up to the caller.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { Radio } from '../inputs/Radio';
import { fittingText } from '../layout/fittingText';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';

export interface SheetChoice {
  title: string;
}

/**
 * A number for a list and a string for a record, and the caller gets it back in that same type.
 */
type SheetChoiceKey = string | number;

export interface SheetChoicesProps {
  /** A list, whose keys are its indexes, or a record. */
  choices: readonly SheetChoice[] | Readonly<Record<string, SheetChoice>>;
  /**
   * Compared strictly with the keys. A record `{ 7: … }` has the key '7', so the number 7 would
   * check no row. Undefined checks none either.
   */
  checkedRadio?: SheetChoiceKey;
  setRadio?: (key: SheetChoiceKey) => void;
  /**
   * Adds a last row that is never shown as checked and calls `onClickCustomDate` instead of
   * `setRadio`.
   */
  showCustomDate?: boolean;
  onClickCustomDate?: () => void;
  onDone?: () => void;
  onClearAll?: () => void;
  /**
   * Replaces the translated "Clear all" on the second button.
   */
  clearAllText?: string;
}

/** A filter with one choice of several. The choice only counts when the driver confirms it. */
export function SheetChoices({
  choices,
  checkedRadio,
  setRadio,
  showCustomDate = false,
  onClickCustomDate,
  onDone,
  onClearAll,
  clearAllText,
}: SheetChoicesProps) {
  const styles = useTheme().AnimatedBottomSheet;
  const t = useTranslate();
  // Brings both forms to pairs of key and choice. The list `[a, b]` becomes `[[0, a], [1, b]]`,
  // and the record `{ day: a }` becomes `[['day', a]]`. `Object.entries` puts integer-like keys
  // first in ascending order, so a record with such keys may not keep the order it was written in.
  const entries: [SheetChoiceKey, SheetChoice][] = Array.isArray(choices)
    ? [...choices.entries()]
    : Object.entries(choices);
  return (
    <>
      <ScrollView role="radiogroup" style={[ownStyles.list, styles.containerStyle('PatternBottomSheet')]}>
        {entries.map(([key, { title }]) => (
          <ChoiceRow
            key={key}
            testID={`sheetChoice${key}`}
            title={title}
            isChecked={key === checkedRadio}
            onPress={() => setRadio?.(key)}
          />
        ))}
        {showCustomDate && (
          <ChoiceRow
            testID="sheetCustomDate"
            title={t('component_lib.datePicker.custom', 'Custom')}
            isChecked={false}
            onPress={() => onClickCustomDate?.()}
          />
        )}
      </ScrollView>
      <Divider />
      <View style={[styles.footerStyle, ownStyles.footer]}>
        <Button testID="sheetDoneButton" onPress={() => onDone?.()}>
          {t('component_lib.bottomSheet.button.done', 'Done')}
        </Button>
        <Button variant="outlined" testID="sheetClearAllButton" onPress={() => onClearAll?.()}>
          {clearAllText ?? t('component_lib.bottomSheet.button.clearAll', 'Clear all')}
        </Button>
      </View>
    </>
  );
}

interface ChoiceRowProps {
  testID: string;
  title: string;
  isChecked: boolean;
  onPress: () => void;
}

/**
 * The whole row is the control and carries the role and the checked state, while `Radio` only gets
 * the state to draw. The same `onPress` also goes to `pressBySpace`, so both ways of pressing have
 * one result.
 */
function ChoiceRow({ testID, title, isChecked, onPress }: ChoiceRowProps) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  return (
    <Pressable
      testID={testID}
      accessibilityLabel={title}
      role="radio"
      aria-checked={isChecked}
      onPress={onPress}
      {...pressBySpace(onPress)}
      style={({ pressed }) => [
        styles.listItem,
        ownStyles.row,
        pressed && { backgroundColor: theme.colors.tokens.surface.state.hover },
      ]}
    >
      <Radio size="small" checked={isChecked} />
      <Typography style={fittingText.inRow}>{title}</Typography>
    </Pressable>
  );
}

/**
 * The list takes the free height, which keeps the buttons at the lower end. `height: 'auto'`
 * overrides a fixed height from the theme's `listItem`, so a long title can make its row taller
 * than 56.
 */
const ownStyles = StyleSheet.create({
  list: { flexGrow: 1, flexShrink: 1 },
  row: {
    height: 'auto',
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    padding: 8,
  },
  footer: { flexWrap: 'wrap', gap: 8 },
});
