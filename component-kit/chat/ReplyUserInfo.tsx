/*
 * Shows a name in one row, with an icon before it if the role is exactly `RoleType.driver`. Any
 * other role, or none, gives the name alone. The name may shrink, so that a long one stays within
 * the row beside the icon.
 */
import { View } from 'react-native';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { RoleType } from './messageTypes';

interface ReplyUserInfoProps {
  name?: string;
  roleType?: string;
}

/** The author of the quoted message. A driver is marked by a steering wheel. */
export function ReplyUserInfo({ name, roleType }: ReplyUserInfoProps) {
  const { ReplyTextBubble: styles } = useTheme();
  return (
    <View testID="userInfoContainerId" style={styles.userView}>
      {roleType === RoleType.driver && (
        <Icon testID="driverIconId" type="customFluent" fontSize={16} style={styles.driverIconStyle}>
          SteeringWheelRegular
        </Icon>
      )}
      <Typography testID="userNameId" variant="body2Semibold" style={{ flexShrink: 1 }}>
        {name}
      </Typography>
    </View>
  );
}
