import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Card } from 'component-kit/layout/Card';
import { useTheme } from 'component-kit/themes/useTheme';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PageNames } from '@/core/pages/PageNames';
import { BriefLoader } from '@/core/screens/BriefLoader';
import type { RootState } from '@/core/store/storeTypes';
import { PageRing } from '@/servicetimes/screens/PageRing';
import { getEcoDateRangeTypeString, getFilterRange } from '../data/dateRanges';
import { EcoMessageTypes } from '../data/ecoSender';
import { dataFormat, Labels } from '../data/ecoTexts';
import { EcoFilterHeader } from './EcoFilterHeader';
import { EcoTripsList } from './EcoTripsList';
import { EcoEmptyState } from './ecoStates';
import { useFetchData } from './useFetchData';

/** The driver's rank among the colleagues, and the change by each trip. */
export function EcoRankingBlock() {
  const t = useTranslate();
  const user = useSelector(({ auth }: RootState) => auth.user);
  const environment = useSelector(({ config }: RootState) => config.environment?.name);
  const { ecoRankIndex, rankBlockInfo, rank, isLoading, isKnown, fetchMoreData, chooseRange } = useFetchData(
    EcoMessageTypes.ecoRank,
  );
  const { startTime, endTime } = getFilterRange(ecoRankIndex, environment);
  return (
    <>
      <EcoFilterHeader
        title={t('ecoreporting.title.rank', Labels.yourRank)}
        subTitle={getEcoDateRangeTypeString(t, ecoRankIndex)}
        updatefilter={chooseRange}
      />
      <BriefLoader isLoading={isLoading} />
      {rankBlockInfo.length > 0 ? (
        <>
          <RankCard
            title={[user?.given_name, user?.family_name].filter(Boolean).join(' ')}
            // Without a time zone: in another one, these days would become the days before.
            subTitle={[startTime, endTime]
              .map((day) => formatDateTime(day, dataFormat.dateShortMonth))
              .join(' - ')}
            rank={rank?.overallRank?.rank}
            overallRank={rank?.overallRank?.total}
          />
          <EcoTripsList
            page={PageNames.Rankingblock}
            listData={rankBlockInfo}
            fetchMoreData={fetchMoreData}
          />
        </>
      ) : (
        isKnown &&
        !isLoading && (
          <EcoEmptyState
            iconName="ErrorCircleRegular"
            iconType="fluent"
            title={t('ecoReporting.emptyState.rankTitle', 'No data available')}
            subTitle={t('ecoReporting.emptystate.rankSubTitle', 'Complete trips to see ranking')}
          />
        )
      )}
    </>
  );
}

interface RankCardProps {
  title: string;
  subTitle: string;
  rank?: number;
  /** The number of ranked drivers. */
  overallRank?: number;
}

function RankCard({ title, subTitle, rank, overallRank }: RankCardProps) {
  const { secondary } = useTheme().colors.tokens.text;
  return (
    <Card testID="rankCard" variant="outlined" containerStyle={styles.card}>
      <View style={styles.texts}>
        <Typography variant="body1Bold">{title}</Typography>
        <Typography variant="body2" style={{ color: secondary }}>
          {subTitle}
        </Typography>
      </View>
      <PageRing
        testID="rankRing"
        variant="fraction"
        fractionNumerator={rank}
        textDivider
        fixedText={overallRank?.toString()}
        strokeColor="infoInvert"
        duration={7}
        endValue={rank === undefined ? 0 : undefined}
        radius={50}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    margin: 16,
    marginTop: 0,
    marginBottom: 8,
    padding: 16,
  },
  texts: { flex: 1, alignItems: 'flex-start', gap: 4 },
});
