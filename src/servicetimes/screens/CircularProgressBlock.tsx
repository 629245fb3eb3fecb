import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { PressableCard } from '@/core/screens/PressableCard';
import { useIsTablet } from '@/core/store/selectors';
import { dayValues, type ServiceTimeCardData } from '../data/serviceTimeCards';
import serviceTimesActions from '../state/serviceTimesActions';
import { PageRing } from './PageRing';

type RingFields = Omit<
  ServiceTimeCardData,
  'titleKey' | 'typeKey' | 'descriptionKey' | 'description' | 'remaining'
>;

export interface CircularProgressBlockProps extends RingFields {
  /** The name of the tab to which the card belongs. */
  serviceTimeBlock: string;
  remainingTime?: string;
  radius?: number;
}

/** The properties of the ring for a card. */
export function ringOf(card: RingFields) {
  const {
    duration = 0,
    endValue = 0,
    textDivider,
    fixedText,
    counter,
    strokeColor,
    donutType,
    splitCount,
  } = card;
  // Without `endValue` the ring would fill completely. Without `duration` it never moves, so it starts at its end.
  const startValue = duration ? card.startValue : endValue;
  return {
    duration,
    startValue,
    endValue,
    textDivider,
    fixedText,
    counter,
    strokeColor,
    donutType,
    splitCount,
  };
}

/** The ring of one limit. A press opens its details. */
export function CircularProgressBlock({
  serviceTimeBlock,
  remainingTime = '0m',
  radius = 64,
  ...card
}: CircularProgressBlockProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isTablet = useIsTablet();
  const { tokens, palette } = useTheme().colors;
  const { id, title, type } = card;
  const secondary = { color: tokens.text.secondary };
  const frame = { borderColor: tokens.border.secondary.default, backgroundColor: palette.background.paper };

  const ring = (
    <PageRing
      testID="getCircularProgressBlock"
      {...ringOf(card)}
      radius={radius}
      onComplete={card.onComplete}
    />
  );
  const typeText = <Typography variant="body3" style={secondary}>{` (${type})`}</Typography>;
  const phoneTitle =
    id === dayValues.daysConsecutiveDriving && title.length === 27 ? 'Days of consecutive driving' : title;

  return (
    <PressableCard
      testID={`serviceTimeCard ${id}`}
      containerStyle={[styles.card, frame, isTablet && styles.row]}
      onPress={() =>
        dispatch(serviceTimesActions.setDetailedView({ flag: true, id, block: serviceTimeBlock }))
      }
    >
      {isTablet ? (
        <>
          <View style={styles.texts}>
            <Typography variant="body1Semibold">
              {title}
              {typeText}
            </Typography>
            <Typography variant="body2" style={secondary}>
              {`${t('serviceTimes.remaining', 'Remaining')} ${remainingTime}`}
            </Typography>
          </View>
          {ring}
        </>
      ) : (
        <>
          {ring}
          <Typography
            variant="body3"
            style={[styles.title, { marginHorizontal: title.length < 13 ? 32 : 16 }]}
          >
            {phoneTitle}
            {typeText}
          </Typography>
        </>
      )}
    </PressableCard>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, alignItems: 'center', gap: 8, paddingVertical: 16, borderWidth: 1, borderRadius: 4 },
  // On a small tablet that stands upright the ring comes above the texts: beside it their words would break.
  row: { flexDirection: 'row', flexWrap: 'wrap-reverse', paddingHorizontal: 24 },
  texts: { flex: 1, minWidth: 130, gap: 4 },
  title: { textAlign: 'center' },
});
