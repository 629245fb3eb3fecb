import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Card } from 'component-kit/layout/Card';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { settingActions } from '@/core/device/state/settingActions';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { beginLogOutQP } from '@/signin/auth0Actions';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { ProfileActions } from '@/signin/state/profileActions';
import { switchVehicle } from '@/vehiclelink/switchVehicle';
import { DriverAvatar } from '../main/DriverAvatar';

/** The driver's card below the header bar, with the button for signing out. */
export function ProfileSignOutCard() {
  const isOpen = useSelector(({ profile }: RootState) => profile.showProfileCard);
  const isFleetDriver = useSelector(driverPlatform) === 'fleet';

  if (!isOpen) return null;
  if (!isFleetDriver) {
    return (
      <View style={styles.floating}>
        <DriverCard />
      </View>
    );
  }
  return (
    <Dialog onBackdropPress={() => isSignOutProfileEnabled()} containerStyle={styles.dialog}>
      <DriverCard>
        <FleetVehicle />
      </DriverCard>
    </Dialog>
  );
}

function DriverCard({ children }: { children?: React.ReactNode }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { background } = useTheme().colors.palette;
  const user = useSelector(({ auth }: RootState) => auth.user);
  const isFleetDriver = Boolean(children);
  const company = useSelector((state: RootState) => state.company.selectedCompany.companyName);

  const openProfile = () => {
    isSignOutProfileEnabled();
    dispatch(settingActions.setVisibleSettingScreen(PageNames.ProfileScreen));
    dispatch(mainNavigationActions.changeCurrentPage(PageNames.SettingsTab, PageIds.Settings, true));
  };
  const signOut = () => {
    dispatch(ProfileActions.setSignOutCardViewState(false));
    void dispatch(beginLogOutQP());
  };
  return (
    <Card
      testID="profileSignOutCard"
      variant="elevated"
      containerStyle={[styles.card, { backgroundColor: background.paper }]}
    >
      <View style={styles.driver}>
        <DriverAvatar testID="profileAvatar" onInitialsPress={openProfile} />
        <View style={styles.names}>
          <Typography variant="h6">{user?.name}</Typography>
          {isFleetDriver
            ? company && <Typography variant="body1">{company}</Typography>
            : user?.email && <Typography variant="h6">{user.email}</Typography>}
        </View>
      </View>
      {children}
      <Divider />
      <Button testID="signout" variant="outlined" size="large" onPress={signOut}>
        {t('vehicleLinkPage.sign_out_button_title', 'Sign out')}
      </Button>
    </Card>
  );
}

/** The vehicle of a driver of the fleet platform, with the button for choosing another one. */
function FleetVehicle() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const vehicle = useSelector((state: RootState) => state.linkVehicleReducer.selectedVehicle);
  // With a card in the tachograph the driver cannot change the vehicle here.
  const isTachoInserted = useSelector(({ setting }: RootState) => setting.isTachoInserted);
  const openVehicles = () => {
    dispatch(settingActions.setTachoPresent(false));
    isSignOutProfileEnabled();
    void dispatch(switchVehicle('atOnce'));
  };
  return (
    <>
      {vehicle && (
        <Typography variant="body1">
          {`${t('signOut.vehicle', 'Vehicle')} • ${vehicle.licensePlate || vehicle.displayName || ''}`}
        </Typography>
      )}
      {!isTachoInserted && (
        <Button testID="switch" variant="outlined" size="large" onPress={openVehicles}>
          {vehicle
            ? t('signOut.switchVehicle', 'Switch Vehicle')
            : t('signOut.SelectVehicle', 'Select Vehicle')}
        </Button>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  floating: { position: 'absolute', top: 61, end: 8, width: 320, maxWidth: '90%' },
  dialog: { position: 'absolute', top: 55, end: 20, width: 360, maxWidth: '90%' },
  // In the look of the menus that hang from the header.
  card: { padding: 16, gap: 12, borderRadius: 8, boxShadow: '0 3px 14px rgba(0, 0, 0, 0.25)' },
  driver: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  // Next to the picture, whatever the writing direction of the name.
  names: { flex: 1, alignItems: 'flex-start' },
});
