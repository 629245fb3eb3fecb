import { ButtonGroup } from 'component-kit/basics/ButtonGroup';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { AlphaNumericEntry } from 'questionpath';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { Rating } from '@/questionpath/overview/Rating';
import type { AlphaNumericEntryViewProps } from '@/questionpath/workflowTypes';
import { AlphaNumericEntryView } from '../typed/AlphaNumericEntryView';
import { getTypedText } from '../useEntryForm';

interface CustomerFieldProps
  extends Pick<
    AlphaNumericEntryViewProps,
    'label' | 'placeholder' | 'testID' | 'onFocus' | 'onBlur' | 'onNewLine'
  > {
  /** The field of the form, which sets the format. */
  field: AlphaNumericEntry | undefined;
  text: string;
  onChangeText: (text: string) => void;
}

/** The field may stay empty, but a text has to fit its format. */
export function CustomerField({ field, text, onChangeText, ...others }: CustomerFieldProps) {
  const question = useMemo(
    () => Object.assign(new AlphaNumericEntry(field?.id ?? 0), field, { canBeEmpty: true }),
    [field],
  );
  return (
    <AlphaNumericEntryView
      {...others}
      question={question}
      feedback={{ entryData: text || undefined }}
      onChange={(answer) => onChangeText(getTypedText(answer))}
    />
  );
}

/** The number of scanned products, which the customer signs for. */
export function ProductSummary() {
  const t = useTranslate();
  const records = useSelector(({ setScan }: RootState) => setScan.barcodes);
  const showsAdded = useSelector(
    ({ config }: RootState) => config.planning.scan.unplannedProduct === 'AllowedAfterConfirmation',
  );
  const planned = records.filter(({ isPlanned }) => isPlanned);
  const done = planned.filter(({ completed }) => completed);
  const item = t('questionPath.scanTypographies.item', 'item');
  return (
    <>
      <View style={styles.counts}>
        <Count
          label={t('questionPath.category.done', 'Done')}
          count={`${done.length}/${planned.length} ${item}`}
        />
        {showsAdded && (
          <Count
            label={t('questionPath.category.added', 'Added')}
            count={`${records.length - planned.length} ${item}`}
          />
        )}
      </View>
      <Divider variant="dashed" />
    </>
  );
}

const Count = ({ label, count }: { label: string; count: string }) => (
  <View>
    <Typography variant="body2">{label}</Typography>
    <Typography variant="body1Semibold">{count}</Typography>
  </View>
);

interface RatingButtonsProps {
  rating: Rating;
  onRate: (rating: Rating) => void;
}

export function RatingButtons({ rating, onRate }: RatingButtonsProps) {
  const t = useTranslate();
  const text = (key: string, english: string) =>
    t(`planningPage.workflow.setSignaturePage.feedbackOptions.${key}`, english);
  const options = [
    { value: Rating.Good, icons: ['thumb-up'], label: text('good', 'Good') },
    { value: Rating.Neutral, icons: ['thumb-up', 'thumb-down'], label: text('average', 'Average') },
    { value: Rating.Bad, icons: ['thumb-down'], label: text('bad', 'Bad') },
  ];
  return (
    <ButtonGroup
      testID="customerRating"
      selectedIndex={options.findIndex(({ value }) => value === rating)}
      onPress={(index) => onRate(options[index]?.value ?? rating)}
      buttons={options.map(({ icons, label }) => ({
        element: () => (
          <View style={styles.option}>
            <View style={styles.icons}>
              {icons.map((icon) => (
                <Icon key={icon}>{icon}</Icon>
              ))}
            </View>
            <Typography variant="body2">{label}</Typography>
          </View>
        ),
      }))}
    />
  );
}

const styles = StyleSheet.create({
  counts: { flexDirection: 'row', gap: 32, marginVertical: 8 },
  option: { alignItems: 'center', gap: 4 },
  icons: { flexDirection: 'row', gap: 4 },
});
