/*
 * Shows avatars, badges, progress indicators and the scroll button side by side in fixed states.
 * Nothing here holds state: values, percentages and texts are constants, and presses lead to one
 * shared empty handler. To show another state, add another element with other props.
 */
import { View } from 'react-native';
import { Icon } from '../icons/Icon';
import { Avatar } from '../indicators/Avatar';
import { Badge } from '../indicators/Badge';
import { CircularProgress } from '../indicators/CircularProgress';
import { LabelCircularProgress } from '../indicators/LabelCircularProgress';
import { ScrollDown } from '../indicators/ScrollDown';
import { CircularProgressTile } from '../timers/CircularProgressTile';
import { ProgressCircle } from '../timers/ProgressCircle';
import { progressContentType, tileLayout } from '../timers/TimerProps';
import { Sample } from './Sample';
import { picture, say } from './samples';

const press = () => {};
/**
 * Shared by both progress tiles. 02:15 is 135 seconds and 04:30 is 270, which is exactly half and
 * agrees with the `percentage={50}` passed beside it. The two are given separately, so change them
 * together.
 */
const time = { timePassed: '02:15', timeTotal: '04:30' };

export function Indicators() {
  // `as const` keeps the avatar sizes as literal types, so the three names and the number 80 fit
  // one `size` prop. The label progress runs through 0, 42 and 100 to cover both ends of the range
  // and a value between. `ProgressCircle` receives its content as text: 66 percent of 6 parts is
  // 3.96, which matches the "4" written there by hand. The second `ScrollDown` is moved down by 80
  // within the sample's height of 200, apart from the first.
  return (
    <>
      <Sample name="Avatar" row>
        {(['small', 'medium', 'large', 80] as const).map((size) => (
          <Avatar key={size} size={size} title="AV" isEdit onPress={press} />
        ))}
        <Avatar size="large" source={{ uri: picture }} />
        <Avatar size="large" icon={{ name: 'SteeringWheelRegular', type: 'icomoon' }} />
        <Avatar size="large" icon={{ name: 'person' }} containerStyle={{ backgroundColor: 'purple' }} />
      </Sample>
      <Sample name="Badge" row style={{ gap: 24 }}>
        <Badge badgeContent="3" />
        <Badge badgeContent="128" />
        <Badge variant="information" badgeContent="12" />
        <Badge status="error" />
        <Badge badgeContent="5" position={{ vertical: -5, horizontal: 16 }}>
          <Icon>message</Icon>
        </Badge>
      </Sample>
      <Sample name="CircularProgress" row>
        <CircularProgress />
        <CircularProgress size="small" />
        <CircularProgress size={16} />
        <View style={{ backgroundColor: '#333' }}>
          <CircularProgress color="default" />
        </View>
        <CircularProgress description={say('search')} />
      </Sample>
      <Sample name="LabelCircularProgress" row>
        {[0, 42, 100].map((value) => (
          <LabelCircularProgress key={value} value={value} />
        ))}
        <LabelCircularProgress value={42} color="default" />
      </Sample>
      <Sample name="CircularProgressTile, ProgressCircle" row>
        <CircularProgressTile
          title={say('activity')}
          percentage={50}
          contentType={progressContentType.time}
          content={time}
        />
        <CircularProgressTile
          layout={tileLayout.big}
          title={say('activity')}
          percentage={50}
          contentType={progressContentType.time}
          content={time}
          style={{ maxWidth: '100%' }}
          onPress={press}
        />
        <ProgressCircle percentage={66} divideInParts={6} content="4" title={say('activity')} />
      </Sample>
      <Sample name="ScrollDown" style={{ height: 200 }}>
        <ScrollDown visible size="small" isBadge badgeContent="3" onPress={press} />
        <ScrollDown visible size="medium" onPress={press} containerStyle={{ top: 80 }} />
      </Sample>
    </>
  );
}
