/*
 * Shows one value as a ring, with texts on its left and an optional description under a dashed
 * divider. The left side has either the single `text` or up to two pairs of title and amount. The
 * ring is drawn by `Timer`, which gets its numbers from `value` and its look from a table that
 * translates the sheet's variant. The content scrolls when the sheet is too low for it.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { Divider } from '../basics/Divider';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { Timer } from '../timers/Timer';
import type { RingValue } from '../timers/TimerProps';

/** A value with its ring and the texts beside it. */
export interface SheetValue extends Partial<RingValue> {
  /** Describes the number above `fixedText`. */
  text?: string;
  /**
   * The two pairs are only shown when `text` is missing or empty.
   */
  subTitle1?: string;
  subText1?: string;
  subTitle2?: string;
  subText2?: string;
  detailedTitle?: string;
  detailedDescription?: string;
}

export interface SheetProgressProps {
  variant: string;
  value: SheetValue;
  showDivider?: boolean;
  /**
   * Takes precedence over the `onComplete` inside `value`.
   */
  onComplete?: () => void;
  isFocused?: boolean;
}

/**
 * Maps the sheet's variants to those of `Timer`. `BSWithCircularProgress` has no entry, so the
 * lookup gives undefined and `Timer` gets no variant, although the declared type promises a
 * string.
 */
const ringVariants: Readonly<Record<string, string>> = {
  BSWithAdvancedCircularProgress: 'Timer',
  BSWithDescriptionCircularProgress: 'description',
};

/**
 * The default of `onComplete` reads `value`, so `value` has to stay before it in the parameter
 * list. The default also applies when a caller passes undefined explicitly, as a wrapper does that
 * just forwards its own optional prop. A missing duration becomes 0.
 */
export function SheetProgress({
  variant,
  value,
  showDivider = true,
  onComplete = value.onComplete,
  isFocused = false,
}: SheetProgressProps) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  const { text, subTitle1, subText1, subTitle2, subText2, detailedTitle, detailedDescription } = value;
  return (
    <ScrollView style={ownStyles.scroll}>
      <View style={[styles.detailView(variant), ownStyles.top]}>
        <View style={ownStyles.texts}>
          {text ? (
            <Typography style={styles.progressTitleStyle(theme)}>{text}</Typography>
          ) : (
            <>
              <Amount title={subTitle1} text={subText1} />
              <Amount title={subTitle2} text={subText2} />
            </>
          )}
        </View>
        <View style={ownStyles.ring}>
          <Timer
            duration={value.duration ?? 0}
            startValue={value.startValue}
            endValue={value.endValue}
            strokeColor={value.strokeColor}
            donutType={value.donutType}
            splitCount={value.splitCount}
            counter={value.counter}
            fixedText={value.fixedText}
            textDivider={value.textDivider}
            timer={value.timer}
            description={value.description}
            variant={ringVariants[variant]}
            isFocused={isFocused}
            onComplete={onComplete}
          />
        </View>
      </View>
      {showDivider && (
        <View style={styles.dividerStyle}>
          <Divider variant="dashed" />
        </View>
      )}
      <View style={styles.descriptionStyle(variant)}>
        {detailedTitle && (
          <Typography variant="body2" style={styles.progressTitleStyle(theme)}>
            {detailedTitle}
          </Typography>
        )}
        {detailedDescription && (
          <Typography style={styles.progressSubTextStyle}>{detailedDescription}</Typography>
        )}
      </View>
    </ScrollView>
  );
}

/**
 * One title with its amount. Either part may be missing and then leaves no empty line. The
 * fragment adds no view, so the texts are laid out directly by the column on the left.
 */
function Amount({ title, text }: { title?: string; text?: string }) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  return (
    <>
      {title && (
        <Typography variant="body2" style={styles.progressTitleStyle(theme)}>
          {title}
        </Typography>
      )}
      {text && <Typography style={styles.progressSubTextStyle}>{text}</Typography>}
    </>
  );
}

/**
 * `texts` takes the width that the ring leaves over, so long titles wrap beside it.
 */
const ownStyles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  top: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1, alignItems: 'flex-start' },
  ring: { paddingTop: 16 },
});
