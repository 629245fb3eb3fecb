import { Divider } from 'component-kit/basics/Divider';
import { Tag } from 'component-kit/basics/Tag';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { PageNames } from '@/core/pages/PageNames';
import { useTimeZone } from '@/core/store/selectors';
import type { EcoTripScore } from '../data/ecoRecords';
import { formatTripSubtitle, getFormattedDate, withUnit } from '../data/ecoTexts';
import { FormatGrade, GradeTypes, trendOf } from '../data/grades';

interface EcoTripsListProps {
  page: typeof PageNames.Scoreblock | typeof PageNames.Rankingblock;
  listData: readonly EcoTripScore[];
  /** Absent in the ranking, whose trips cannot be opened. */
  onClick?: (trip: EcoTripScore) => void;
  fetchMoreData: () => void;
}

/** Trips with their score and grade or, in the ranking, with the driver's rank after each. */
export function EcoTripsList({ page, listData, onClick, fetchMoreData }: EcoTripsListProps) {
  const { height } = useWindowDimensions();
  const isScoreTab = page === PageNames.Scoreblock;
  return (
    <FlatList
      testID="EcoTripsList"
      data={listData}
      keyExtractor={({ tripId }, index) => `${index} ${tripId}`}
      renderItem={({ item }) => (
        <TripRow
          trip={item}
          isScoreTab={isScoreTab}
          onPress={isScoreTab ? () => onClick?.(item) : undefined}
        />
      )}
      initialNumToRender={2}
      onEndReached={() => fetchMoreData()}
      onEndReachedThreshold={0.5}
      contentContainerStyle={{ paddingBottom: height / 4 }}
    />
  );
}

interface TripRowProps {
  trip: EcoTripScore;
  isScoreTab: boolean;
  onPress?: () => void;
}

function TripRow({ trip, isScoreTab, onPress }: TripRowProps) {
  const t = useTranslate();
  const { text, icon, surface } = useTheme().colors.tokens;
  const timeZone = useTimeZone();
  const change = isScoreTab ? trip.trendChange : trip.rankChange;
  return (
    <>
      <Pressable
        testID={`ecoTrip ${trip.tripId}`}
        role={onPress && 'button'}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && { backgroundColor: surface.state.hover }]}
      >
        <View style={styles.texts}>
          <Typography variant="body1">{getFormattedDate(trip.tripStartDate, timeZone)}</Typography>
          <View style={styles.figures}>
            <Typography variant="body2" style={[styles.subtitle, { color: text.secondary }]}>
              {formatTripSubtitle(trip, timeZone, t, isScoreTab)}
            </Typography>
            <TrendIcon trendChange={change} />
            <Typography variant="body2" style={{ color: icon[trendLooks[trendOf(change)].color] }}>
              {` ${isScoreTab ? withUnit(trip.score, ' %') : withUnit(trip.rank)}`}
            </Typography>
          </View>
        </View>
        {isScoreTab && trip.grade && (
          <View>
            <Tag type={GradeTypes.grade} label={trip.grade} color={FormatGrade(trip.grade)} />
          </View>
        )}
      </Pressable>
      <Divider />
    </>
  );
}

const trendLooks = {
  positive: { name: 'ArrowTrendingRegular', color: 'success' },
  negative: { name: 'ArrowTrendingDownRegular', color: 'error' },
  neutral: { name: 'SubtractRegular', color: 'info' },
} as const;

function TrendIcon({ trendChange }: { trendChange?: number }) {
  const { icon } = useTheme().colors.tokens;
  const trend = trendOf(trendChange);
  const { name, color } = trendLooks[trend];
  return (
    <Icon testID={`trend ${trend}`} type="fluent" size={20} color={icon[color]}>
      {name}
    </Icon>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, gap: 2 },
  figures: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap' },
  subtitle: { marginEnd: 8 },
});
