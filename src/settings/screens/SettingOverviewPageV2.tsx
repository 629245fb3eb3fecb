import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { Fragment, useState } from 'react';
import { ScrollView } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { filterEnabledFeaturesSetting } from '@/core/configuration/features/featureAccessControl';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { RootState } from '@/core/store/storeTypes';
import { versionText } from '@/core/utils/clientIds';
import { platformKind } from '@/platform/device/platformKind';
import { RowWithPicture } from './profile/ProfileAvatar';
import { ProfilePictureModal } from './profile/ProfilePictureModal';
import { SettingPage, SettingRow, settingStyles } from './settingParts';

/** The settings of a driver of the fleet platform. */
export function SettingOverviewPageV2({ navigation }: PageProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isFocused = usePageFocus();
  const message = useSelector(({ setting }: RootState) => setting.snackBarWithMessage);
  const [isPictureOpen, setPictureOpen] = useState(false);
  const groups = useGroups();

  const clearMessage = () => dispatch(settingActions.setSnackBarWithMessage());
  const open = (page: string) => {
    clearMessage();
    navigation.navigate(page);
  };
  return (
    <SettingPage navigation={navigation} title={t('pagesNames.setting', 'Settings')} isNested={false}>
      <ScrollView>
        <RowWithPicture
          testID={`setting-${PageNames.ProfileScreen}`}
          title={t('setting.profile', 'Profile')}
          value={t('setting.profiledetails', 'Edit profile, language, vehicle')}
          onPress={() => open(PageNames.ProfileScreen)}
          onPicturePress={() => setPictureOpen(true)}
        />
        {groups.map(({ page, title, value }) => (
          <Fragment key={page}>
            <Divider variant="dashed" style={settingStyles.inset} />
            <SettingRow
              testID={`setting-${page}`}
              {...{ title, value }}
              showChevron
              onPress={() => open(page)}
            />
          </Fragment>
        ))}
      </ScrollView>
      {isPictureOpen && <ProfilePictureModal disableModal={() => setPictureOpen(false)} />}
      <Snackbar
        key={message}
        open={isFocused && Boolean(message)}
        message={message ?? ''}
        containerStyle={settingStyles.snackbar}
        onClose={clearMessage}
      />
    </SettingPage>
  );
}

function useGroups() {
  const t = useTranslate();
  const groups = [
    {
      page: PageNames.ServiceTimeSetting,
      moduleName: PageNames.ServiceTimes,
      title: t('setting.servicetime', 'Service time'),
      value: t('setting.servicetimedetails', 'Configure dashboard'),
    },
    {
      page: PageNames.MessagingSetting,
      moduleName: '',
      title: t('setting.messaging', 'Messaging'),
      value: t('setting.messagingDetails', 'Configure navigation preference'),
    },
    {
      page: PageNames.AppInfo,
      moduleName: '',
      title: t('setting.appInfo', 'App info'),
      value: t('setting.appInfoDetails', 'Version, connectivity'),
    },
    // On Android, the system asks which app opens a position.
  ].filter(({ page }) => page !== PageNames.MessagingSetting || platformKind() !== 'android');
  return appConstants.featureControl ? filterEnabledFeaturesSetting(groups) : groups;
}

export function AppInfoPage({ navigation }: PageProps) {
  const t = useTranslate();
  const isConnected = useSelector(
    ({ bffReducer, setting, device }: RootState) =>
      bffReducer.connectionState !== bffConnectionStates.noNetworkConnection &&
      (setting.skipVehicle || device.comUnitConnectionState),
  );
  return (
    <SettingPage navigation={navigation} title={t('setting.appInfo', 'App info')}>
      <SettingRow
        testID="connectivityRow"
        title={t('setting.serverConnectivity', 'Server connectivity')}
        value={isConnected ? t('setting.connected', 'Connected') : t('setting.notConnected', 'Not Connected')}
      />
      <SettingRow title={t('setting.version', 'Version')} value={versionText()} />
      <Divider variant="dashed" style={settingStyles.inset} />
    </SettingPage>
  );
}
