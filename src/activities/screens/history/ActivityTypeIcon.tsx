import { Avatar } from 'component-kit/indicators/Avatar';
import { useTheme } from 'component-kit/themes/useTheme';
import { isDrivingState } from '@/activities/history/activityNames';

/** The icon of an activity, by its type or its name. */
export function ActivityTypeIcon({ item }: { item?: string | null }) {
  const { decorative, icon } = useTheme().colors.tokens;
  const isDriving = isDrivingState(item);
  const isStandstill = item?.toLowerCase() === 'standstill';
  const backgroundColor = isDriving ? icon.success : isStandstill ? icon.warning : decorative.purple;
  const name = isDriving ? 'SteeringWheelRegular' : 'StopRegular';
  return <Avatar icon={{ name, type: 'icomoon' }} containerStyle={{ backgroundColor }} />;
}
