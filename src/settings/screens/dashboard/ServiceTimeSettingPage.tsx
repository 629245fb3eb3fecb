import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { Fragment, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import type { PageProps } from '@/core/pages/pageRegistry';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { DrivingTimesData, RestingTimesData } from '@/servicetimes/data/cardCatalogues';
import serviceTimesActions from '@/servicetimes/state/serviceTimesActions';
import { dashboardItems, showServiceTimes, switchCard } from '@/settings/dashboardChoices';
import { useGestureParts } from '../gesturesOnDemand';
import { CoveringPage, SettingPage, SwitchRow, settingStyles } from '../settingParts';

/** The driver chooses whether the menu has the service times, and which cards are on their dashboard. */
export function ServiceTimeSettingPage({ navigation }: PageProps) {
  const CardOrder = useGestureParts()?.CardOrder;
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isShown = useSelector(({ config }: RootState) => config.atWork.serviceTimes === 'AvailableWithPopup');
  const items = useSelector(dashboardItems, shallowEqual);
  const [isEditing, setEditing] = useState(false);
  const title = t('setting.servicetime', 'Service Time');
  const hasItems = items.length > 0;
  const editText = hasItems
    ? t('setting.servicetimes.editItems', 'Edit items')
    : t('setting.servicetimes.addItems', 'Add items');

  return (
    <SettingPage navigation={navigation} title={title}>
      <SwitchRow
        testID="showServiceTimes"
        title={title}
        hint={t('setting.servicetimes.switchTextHelper', 'Show in bottom navigation.')}
        value={isShown}
        onValueChange={(isOn) => dispatch(showServiceTimes(isOn))}
      />
      {isShown && (
        <>
          <Divider variant="dashed" style={settingStyles.inset} />
          <View style={styles.heading}>
            <Typography variant="h6">{t('setting.servicetimes.dashboard', 'Dashboard')}</Typography>
            <Button
              testID="editItems"
              variant="text"
              width="auto"
              title={editText}
              onPress={() => setEditing(true)}
            />
          </View>
          {hasItems ? (
            CardOrder && (
              <CardOrder
                cards={items}
                onChange={(order) => dispatch(serviceTimesActions.setAvailDashboardContent(order))}
              />
            )
          ) : (
            <EmptyState
              title={t('setting.servicetimes.emptyDashboardState.title', 'No dashboard items')}
              subtitle={t(
                'setting.servicetimes.emptyDashboardState.subtitle',
                'Tap on add items to configure service time dashboard.',
              )}
              containerStyle={styles.empty}
            />
          )}
        </>
      )}
      {isEditing && <DashboardSetting title={editText} disableModal={() => setEditing(false)} />}
    </SettingPage>
  );
}

/** A switch for each card. */
function DashboardSetting({ title, disableModal }: { title: string; disableModal: () => void }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const dashboard = useSelector(({ config }: RootState) => config.serviceTimes.dashboard);
  const sections = [
    { name: t('serviceTimes.dashboardSetting.drivingTime', 'Driving tab'), cards: DrivingTimesData },
    { name: t('serviceTimes.dashboardSetting.restingTime', 'Resting tab'), cards: RestingTimesData },
  ];
  return (
    <CoveringPage
      title={title}
      description={t(
        'serviceTimes.dashboardSetting.titleDescription',
        'Turn ON switch to view items on Service time module dashboard.',
      )}
      closeIcon="arrow-back"
      onClose={disableModal}
    >
      <Divider />
      <ScrollView>
        {sections.map(({ name, cards }) => (
          <Fragment key={name}>
            <View style={styles.heading}>
              <Typography variant="h6">{name}</Typography>
            </View>
            {cards.map((card) => (
              <SwitchRow
                key={card.id}
                testID={`cardSwitch-${card.id}`}
                title={t(card.titleKey, card.title)}
                value={dashboard[card.id] === 'Available'}
                onValueChange={() => dispatch(switchCard(card))}
              />
            ))}
          </Fragment>
        ))}
      </ScrollView>
    </CoveringPage>
  );
}

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    minHeight: 56,
    paddingHorizontal: 16,
  },
  empty: { flex: 1, justifyContent: 'center', padding: 24 },
});
