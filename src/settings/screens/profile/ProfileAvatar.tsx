import { Avatar, type AvatarProps } from 'component-kit/indicators/Avatar';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useShownPictures } from '@/core/capture/useShownPictures';
import type { RootState } from '@/core/store/storeTypes';
import { getShortName } from '@/settings/getShortName';
import { SettingRow, type SettingRowProps, settingStyles } from '../settingParts';

/** The picture of the signed-in driver or, without one, the initials. */
export function ProfileAvatar(props: AvatarProps) {
  const user = useSelector(({ auth }: RootState) => auth.user);
  const url = useSelector(({ setting }: RootState) => setting.profilePicture);
  const uri = useShownPictures(url ? [{ url }] : [])[0]?.url;
  return (
    <Avatar
      source={uri ? { uri } : undefined}
      title={getShortName(user?.family_name, user?.given_name)}
      containerStyle={styles.initials}
      {...props}
    />
  );
}

export function RowWithPicture({ onPicturePress, ...row }: SettingRowProps & { onPicturePress: () => void }) {
  return (
    <View style={styles.row}>
      <View style={settingStyles.fill}>
        <SettingRow {...row} />
      </View>
      <ProfileAvatar
        testID="editPicture"
        size="large"
        isEdit
        titleStyle={styles.letters}
        onPress={onPicturePress}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  initials: { backgroundColor: 'purple' },
  letters: { fontSize: 20 },
  row: { flexDirection: 'row', alignItems: 'center', paddingEnd: 16, paddingVertical: 8 },
});
