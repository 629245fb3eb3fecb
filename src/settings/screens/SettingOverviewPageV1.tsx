import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { isRightToLeft } from 'component-kit/layout/isRightToLeft';
import { Tabs } from 'component-kit/layout/Tabs';
import { useTheme } from 'component-kit/themes/useTheme';
import { Fragment, useState } from 'react';
import { PanResponder, ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { WORKFLOW_CHANNEL_ID } from '@/core/notifications/notificationConstants';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { getFromLangJson } from '@/core/startup/languageLists';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { versionText } from '@/core/utils/clientIds';
import { tryStep } from '@/core/utils/failures';
import { showDialog } from '@/platform/screen/dialogs';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { clearStorage } from '../clearStorage';
import { SettingPage, SettingRow, type SettingRowProps, SwitchRow, settingStyles } from './settingParts';

/** Points that a finger has to move sideways to change the tab. */
const swipe = 24;

/** The settings of a driver of the older platform. */
export function SettingOverviewPageV1({ navigation }: PageProps) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  const [tab, setTab] = useState(0);
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => Math.abs(dx) > Math.max(swipe, 2 * Math.abs(dy)),
      onPanResponderRelease: (_, { dx }) => dx && setTab(dx < 0 === isRightToLeft() ? 0 : 1),
    }),
  );
  return (
    <SettingPage navigation={navigation} title={t('pagesNames.setting', 'Settings')} isNested={false}>
      <Tabs
        buttons={[t('setting.UserSettings', 'User settings'), t('setting.SystemInfo', 'System info')]}
        selectedIndex={tab}
        onPress={setTab}
        placement={isTablet ? 'left' : undefined}
        aligned={isTablet}
        containerStyle={isTablet && styles.tabsOnTablet}
      />
      <View testID="settingTabs" style={settingStyles.fill} {...panHandlers}>
        <ScrollView>{tab === 0 ? <UserSettingsTab navigation={navigation} /> : <SystemInfoTab />}</ScrollView>
      </View>
    </SettingPage>
  );
}

function UserSettingsTab({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isTablet = useIsTablet();
  const { secondary } = useTheme().colors.tokens.text;
  const language = useSelector((state: RootState) => state.language.activeLanguage);
  const canMute = useSelector(({ config }: RootState) => config.general.eventMute === 'Available');
  const isSoundOn = useSelector(({ setting }: RootState) => setting.notificationSoundEnabled);
  return (
    <>
      <SettingRow
        testID="languageRow"
        title={getFromLangJson(t, 'setting.userSetting')[1] ?? ''}
        value={isTablet ? undefined : language}
        showChevron
        onPress={() => navigation.navigate(PageNames.LanguageSelectionPage)}
      >
        {isTablet && <Typography style={{ color: secondary }}>{language}</Typography>}
      </SettingRow>
      <Divider style={settingStyles.inset} />
      {canMute && (
        <SwitchRow
          testID="notificationSound"
          title={t('setting.notificationSound', 'Notification sound')}
          value={isSoundOn}
          onValueChange={(isOn) => dispatch(switchSound(isOn))}
        />
      )}
    </>
  );
}

const switchSound =
  (isOn: boolean): AppThunk =>
  (dispatch) => {
    const { NotificationSound, enabled, disabled } = appConstants.settingConstant;
    void tryStep('notification sound', () =>
      keyValueStore.setItem(NotificationSound, isOn ? enabled : disabled),
    );
    dispatch(settingActions.setNotificationSound(isOn));
    // While the sound is off, only urgent requests (1) are played, and that includes the one to stop.
    void notificationSound.playNotification(WORKFLOW_CHANNEL_ID, true, isOn ? 0 : 1);
  };

function SystemInfoTab() {
  const t = useTranslate();
  const { main } = useTheme().colors.palette.primary;
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  const canClear = useSelector(({ config }: RootState) => config.general.clearStorageEnabled === 'Available');

  const askToClear = () => {
    isSignOutProfileEnabled();
    showDialog(
      t('setting.MemoryStorage', 'Memory Storage'),
      t('setting.clearMsgConfirmation', 'Do you want to clear the application memory storage?'),
      [
        { text: t('setting.ok', 'Ok'), style: 'destructive', onPress: () => void clearStorage() },
        { text: t('setting.cancel', 'Cancel'), style: 'cancel' },
      ],
    );
  };
  const rows: Partial<SettingRowProps>[] = [
    { value: versionText() },
    {
      testID: 'connectivityRow',
      value: isConnected ? t('setting.Connected', 'Connected') : t('setting.NotConnected', 'Not Connected'),
    },
    {
      onPress: askToClear,
      showChevron: true,
      children: (
        <Typography style={[styles.action, { color: main }]}>
          {t('setting.ClearStorage', 'Clear Storage')}
        </Typography>
      ),
    },
  ];
  return getFromLangJson(t, 'setting.systemInfo')
    .slice(0, canClear ? undefined : 2)
    .map((title, position) => (
      <Fragment key={title}>
        <SettingRow title={title} {...rows[position]} />
        <Divider style={settingStyles.inset} />
      </Fragment>
    ));
}

const styles = StyleSheet.create({ tabsOnTablet: { marginTop: 16 }, action: { maxWidth: '55%' } });
