import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { type Translate, useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { Fragment, useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { isLocationEnabled, readLocationAlways } from '@/core/permissions/isLocationEnabled';
import { checkPermissionGrant, isPermissionMissing } from '@/core/permissions/requestPermission';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { deviceInfo } from '@/platform/device/deviceInfo';
import type { PermissionMap } from '@/platform/device/permissions';
import { apiLevel, platformKind } from '@/platform/device/platformKind';
import { openAppSettings } from '@/platform/device/systemSettings';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { BottomBar, PageTitle } from './frame/pageParts';

/** Lists the missing permissions, and opens the system's settings. */
export function PermissionSetting() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { palette } = useTheme().colors;
  const isOnOlderPlatform = useSelector(driverPlatform) === 'older';
  const isLocationAlways = useSelector(({ setting }: RootState) => setting.permissionLocationAlways);
  const [statuses, setStatuses] = useState<PermissionMap>({});
  const isIos = platformKind() === 'ios';
  const values = { appTitle: deviceInfo.appName };

  const check = async (appState: string): Promise<boolean | undefined> => {
    const { checkPermissions } = appConstants.permissionGrantType;
    try {
      const found = await checkPermissionGrant(checkPermissions);
      const isMissing = isPermissionMissing(found);
      const tag = 'PermissionSetting | checkPermissionAgain |';
      logger.info(LogFeatures.GENERAL, `${tag} nextAppState`, appState);
      logger.info(LogFeatures.GENERAL, `${tag} resultArray`, Object.values(found));
      logger.info(LogFeatures.GENERAL, `${tag} blockedResult`, isMissing);
      setStatuses(found);
      return isMissing;
    } catch (error) {
      logger.warn(LogFeatures.GENERAL, 'PermissionSetting | not checked', String(error));
      return undefined;
    }
  };
  const begin = useEffectEvent(() => {
    logger.info(LogFeatures.GENERAL, 'PermissionSetting | nextAppState', appConstants.appState.active);
    if (isOnOlderPlatform) isLocationEnabled();
    void check(appConstants.appState.active);
  });
  /** The driver may come back from the system's settings, with everything granted. */
  const checkAgain = useEffectEvent(async (appState: string) => {
    if (appState !== appConstants.appState.active) return;
    if (isOnOlderPlatform) void readLocationAlways();
    const isMissing = await check(appState);
    if (isMissing !== undefined) dispatch(settingActions.setPermission(isMissing));
  });
  useEffect(() => {
    begin();
    return onAppStateChange((appState) => void checkAgain(appState));
  }, []);

  const needsSettings = !isIos || (isOnOlderPlatform && !isLocationAlways);
  const description = () => {
    if (!isIos) return t('permissions.descAndroid', descriptions.android, values);
    return needsSettings
      ? t('permissions.desc', descriptions.mandatory, values)
      : t('permissions.descOptional', descriptions.optional, values);
  };
  return (
    <SafeAreaContainer>
      <PageTitle>{t('permissions.appTitle', 'App Permissions')}</PageTitle>
      <ScrollView contentContainerStyle={styles.content}>
        <Typography>
          {t('permissions.header', '{{appTitle}} need below permission to work properly.', values)}
        </Typography>
        <View>
          {permissionRows(statuses, isOnOlderPlatform, t).map(({ icon, text, hints, isMandatory }, index) => (
            <Fragment key={icon}>
              {index > 0 && <Divider />}
              <View testID={`permission-${icon}`} style={styles.row}>
                <Icon fontSize={24}>{icon}</Icon>
                <View style={styles.text}>
                  <Typography>{text}</Typography>
                  {hints?.map((hint) => (
                    <Typography key={hint} variant="body2" style={{ color: palette.text.secondary }}>
                      {hint}
                    </Typography>
                  ))}
                </View>
                {isIos && (
                  <Typography variant="body2">
                    {isMandatory
                      ? t('permissions.mandatoryText', 'Mandatory')
                      : t('permissions.optionalText', 'Optional')}
                  </Typography>
                )}
              </View>
            </Fragment>
          ))}
        </View>
        <Divider variant="dashed" />
        <Typography>{description()}</Typography>
      </ScrollView>
      <BottomBar>
        {needsSettings ? (
          <Button testID="goToSettings" size="large" onPress={() => void openAppSettings()}>
            {t('serviceTimes.dashboardAction', 'Go to settings')}
          </Button>
        ) : (
          <Button
            testID="understood"
            size="large"
            onPress={() => dispatch(settingActions.setPermission(false))}
          >
            {t('serviceTimes.dashboardAction1', 'Understood')}
          </Button>
        )}
      </BottomBar>
    </SafeAreaContainer>
  );
}

const descriptions = {
  android:
    'By clicking on “Go to settings”, you will be redirected to the “App info” screen. ' +
    'Then, click on “Permissions” and grant all required permissions {{appTitle}}.',
  mandatory:
    'By clicking on “Go to settings”, you will be redirected to the “App info” screen. ' +
    'Then, click on respective permissions and grant all mandatory permissions mentioned in the above list ' +
    'for {{appTitle}}.',
  optional:
    'Go to settings and {{appTitle}} to reach app info screen. ' +
    'Then, click on respective permissions and grant permissions for {{appTitle}} later whenever necessary ' +
    'to use few functionalities.',
};

export interface PermissionRow {
  icon: string;
  text: string;
  /** What to choose in the system's settings. */
  hints?: readonly string[];
  isMandatory?: boolean;
  names: readonly (keyof PermissionMap)[];
}

/** One row for each permission that is not granted. */
function permissionRows(statuses: PermissionMap, isOnOlderPlatform: boolean, t: Translate): PermissionRow[] {
  const isIos = platformKind() === 'ios';
  const files = (): PermissionRow['names'] => {
    if (isIos) return ['PHOTO_LIBRARY'];
    return apiLevel() > appConstants.platformVersion.android
      ? ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
      : ['WRITE_EXTERNAL_STORAGE', 'READ_EXTERNAL_STORAGE'];
  };
  const location: PermissionRow = {
    icon: 'location-on',
    text: t('permissions.location', 'Location'),
    hints: [
      isIos
        ? t('permissions.location.subContentIos', 'Grant “Always Allow” to access the app.')
        : t('permissions.location.subContentAndroid', 'Grant “Allow all the time” to access the app.'),
      t('permissions.location.precise', 'Precise location must be switched on, too.'),
    ],
    isMandatory: true,
    names: [isIos ? 'LOCATION_ALWAYS' : 'ACCESS_BACKGROUND_LOCATION'],
  };
  const rows: PermissionRow[] = [
    { icon: 'photo-camera', text: t('permissions.camera', 'Camera'), names: ['CAMERA'] },
    { icon: 'folder', text: t('permissions.storage', 'Files & Media'), names: files() },
    ...(isOnOlderPlatform ? [location] : []),
    {
      icon: 'notifications',
      text: t('permissions.notification', 'Notification'),
      names: ['notification'],
    },
    { icon: 'call', text: t('permissions.callPhone', 'Phone'), names: isIos ? [] : ['CALL_PHONE'] },
  ];
  return rows.filter(({ names }) => names.some((name) => (statuses[name] ?? 'granted') !== 'granted'));
}

const styles = StyleSheet.create({
  content: { padding: 16, gap: 16, maxWidth: 720 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, minHeight: 56, paddingVertical: 8 },
  text: { flex: 1 },
});
