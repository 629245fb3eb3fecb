import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { ProfileAvatar } from '@/settings/screens/profile/ProfileAvatar';

export interface DriverAvatarProps {
  testID: string;
  onPress?: () => void;
  /** Called for a press on the initials of a driver without a picture, if there is no `onPress`. */
  onInitialsPress?: () => void;
}

/** The driver's picture or initials, in the header bar and on the profile card. */
export function DriverAvatar({ testID, onPress, onInitialsPress }: DriverAvatarProps) {
  const hasPicture = useSelector(({ setting }: RootState) => Boolean(setting.profilePicture));
  return (
    <ProfileAvatar
      testID={testID}
      size={40}
      titleStyle={{ fontSize: 16 }}
      onPress={onPress ?? (hasPicture ? undefined : onInitialsPress)}
    />
  );
}
