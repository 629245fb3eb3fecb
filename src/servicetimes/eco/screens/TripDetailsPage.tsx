import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Card } from 'component-kit/layout/Card';
import { useTheme } from 'component-kit/themes/useTheme';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { useWithoutTabBar } from '@/core/pages/useWithoutTabBar';
import { useIsTablet, useTimeZone } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { EcoOfflineBanner } from '@/servicetimes/screens/connectionAlerts';
import { PageRing } from '@/servicetimes/screens/PageRing';
import { getFormattedDate, Labels } from '../data/ecoTexts';
import { ringColorOf } from '../data/grades';
import {
  getDrivingTimeDetails,
  getTripDistanceDetails,
  type ScoreCard,
  scoreViewData,
  type TripInfoItem,
} from '../data/tripFigures';
import { KPICardsList } from './KPICardsList';

/** One trip: its time and distance, its score, and the indicators behind that. */
export function TripDetailsPage({ navigation }: { navigation: PageNavigation }) {
  const t = useTranslate();
  const { primary } = useTheme().colors.tokens.background;
  useWithoutTabBar();

  return (
    <View testID="tripDetails" style={[styles.fill, { backgroundColor: primary }]}>
      <HeaderBarHandler
        navigation={navigation}
        title={t('ecoReporting.tripDetailsTitle', Labels.tripDetails)}
        isNested
      />
      <Divider />
      <EcoOfflineBanner />
      <TripDetailsContent />
    </View>
  );
}

const openTrip = ({ ecoReporting }: RootState) => ecoReporting.scoreDetails;

function TripDetailsContent() {
  const t = useTranslate();
  const isTablet = useIsTablet();
  const trip = useSelector(openTrip);
  const timeZone = useTimeZone();
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <TripDateRow />
      <TripInfoSection data={getDrivingTimeDetails(trip, t, timeZone)} />
      <TripInfoSection data={getTripDistanceDetails(trip, t)} />
      <ScoreCards data={scoreViewData(trip, t, isTablet)} />
      <Divider variant="dashed" />
      <DetailedScoreTitle />
      <KPICardsList />
    </ScrollView>
  );
}

function TripDateRow() {
  const t = useTranslate();
  const { tripStartDate, tripEndDate } = useSelector(openTrip);
  const timeZone = useTimeZone();
  const date: TripInfoItem = {
    key: 'date',
    text: t('ecoReporting.title.date', Labels.date),
    description: [tripStartDate, tripEndDate].map((day) => getFormattedDate(day, timeZone)).join(' - '),
    iconName: 'CalendarLtrRegular',
  };
  return <TripInfoSection data={[date]} />;
}

function TripInfoSection({ data }: { data: TripInfoItem[] }) {
  return (
    <View style={styles.row}>
      <TripInfoItems data={data} />
    </View>
  );
}

function TripInfoItems({ data }: { data: TripInfoItem[] }) {
  const { secondary } = useTheme().colors.tokens.text;
  return data.map(({ key, text, description, iconName }) => (
    <View key={key} testID={`tripInfo ${key}`} style={[styles.fill, styles.info]}>
      <Icon type="fluent">{iconName}</Icon>
      <View style={styles.infoTexts}>
        <Typography variant="body2Semibold">{text}</Typography>
        <Typography variant="body2" style={{ color: secondary }}>
          {description}
        </Typography>
      </View>
    </View>
  ));
}

function DetailedScoreTitle() {
  const t = useTranslate();
  const { secondary } = useTheme().colors.tokens.text;
  return (
    <View>
      <Typography variant="h6">{t('ecoreporting.title.tripScore', Labels.detailedScore)}</Typography>
      <Typography variant="body2" style={{ color: secondary }}>
        {t('ecoreporting.subtitle.tripScore', Labels.averageScore)}
      </Typography>
    </View>
  );
}

function ScoreCards({ data }: { data: ScoreCard[] }) {
  const isTablet = useIsTablet();
  const { grade } = useSelector(openTrip);
  return (
    <View style={styles.row}>
      {data.map(({ id, value, subTitle }) => (
        <Card
          key={id}
          testID={`scoreCard ${id}`}
          variant="outlined"
          containerStyle={[styles.card, isTablet && styles.wideCard]}
        >
          <PageRing
            variant="percentage"
            percentageValue={value}
            duration={90}
            radius={50}
            strokeColor={ringColorOf(grade)}
          />
          <Typography variant="body1" style={styles.cardTitle}>
            {subTitle}
          </Typography>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { padding: 16, gap: 16 },
  row: { flexDirection: 'row', gap: 16 },
  info: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  infoTexts: { flex: 1, alignItems: 'flex-start' },
  card: { flex: 1, alignItems: 'center', gap: 8, margin: 0, padding: 16 },
  wideCard: { flexDirection: 'row', justifyContent: 'center', gap: 24 },
  cardTitle: { textAlign: 'center' },
});
