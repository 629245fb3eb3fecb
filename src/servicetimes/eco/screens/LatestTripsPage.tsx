import { NavigationContext } from '@react-navigation/native';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useContext } from 'react';
import { useDispatch } from 'react-redux';
import { PageNames } from '@/core/pages/PageNames';
import { BriefLoader } from '@/core/screens/BriefLoader';
import { getEcoDateRangeTypeString } from '../data/dateRanges';
import type { EcoTripScore } from '../data/ecoRecords';
import { EcoMessageTypes } from '../data/ecoSender';
import { Labels } from '../data/ecoTexts';
import { ecoReportingActions } from '../state/ecoReportingActions';
import { EcoFilterHeader } from './EcoFilterHeader';
import { EcoTripsList } from './EcoTripsList';
import { EcoEmptyState } from './ecoStates';
import { useFetchData } from './useFetchData';

/** The driver's trips with their grades. */
export function LatestTripsPage() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const navigation = useContext(NavigationContext);
  const { ecoFilterIndex, scoreBlockInfo, isLoading, isKnown, fetchMoreData, chooseRange } = useFetchData(
    EcoMessageTypes.ecoTrips,
  );
  const openTrip = (trip: EcoTripScore) => {
    dispatch(ecoReportingActions.setScoreDetails(trip));
    navigation?.navigate(PageNames.TripDetails);
  };
  return (
    <>
      <EcoFilterHeader
        title={t('ecoreporting.title.latestTrips', Labels.latestTrips)}
        subTitle={getEcoDateRangeTypeString(t, ecoFilterIndex)}
        updatefilter={chooseRange}
      />
      <BriefLoader isLoading={isLoading} />
      {scoreBlockInfo.length > 0 ? (
        <EcoTripsList
          page={PageNames.Scoreblock}
          listData={scoreBlockInfo}
          onClick={openTrip}
          fetchMoreData={fetchMoreData}
        />
      ) : (
        isKnown &&
        !isLoading && (
          <EcoEmptyState
            iconName="TruckRegular"
            iconType="customFluent"
            title={t('ecoReporting.emptyState.tripsTitle', 'No Trips')}
            subTitle={t('ecoReporting.emptyState.tripsSubTitle', "You haven't completed any trips")}
          />
        )
      )}
    </>
  );
}
