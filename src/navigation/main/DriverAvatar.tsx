import { Avatar } from 'component-kit/indicators/Avatar';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { getShortName } from '@/settings/getShortName';

export interface DriverAvatarProps {
  testID: string;
  onPress?: () => void;
  /** For a press on the initials of a driver who has no picture yet. */
  onInitialsPress?: () => void;
}

/** The signed-in driver's picture, or the initials. */
export function DriverAvatar({ testID, onPress, onInitialsPress }: DriverAvatarProps) {
  const user = useSelector(({ auth }: RootState) => auth.user);
  const picture = useSelector(({ setting }: RootState) => setting.profilePicture);
  const look = picture
    ? { source: { uri: picture } }
    : {
        title: getShortName(user?.family_name, user?.given_name),
        titleStyle: { fontSize: 16 },
        containerStyle: { backgroundColor: 'purple' },
      };
  return (
    <Avatar
      testID={testID}
      size={40}
      variant="circle"
      onPress={onPress ?? (picture ? undefined : onInitialsPress)}
      {...look}
    />
  );
}
