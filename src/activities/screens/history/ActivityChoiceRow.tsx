import { Divider } from 'component-kit/basics/Divider';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAction } from 'component-kit/lists/ListItemAction';
import { ListItemContent } from 'component-kit/lists/ListItemContent';
import type { ElementNames } from 'component-kit/utils/elementNames';
import { ActivityTypeIcon } from './ActivityTypeIcon';

interface ActivityChoiceRowProps extends ElementNames {
  name: string;
  onPress: () => void;
}

/** An activity in a list from which the driver chooses one. */
export function ActivityChoiceRow({ name, ...row }: ActivityChoiceRowProps) {
  return (
    <>
      <ListItem {...row}>
        <ListItemContent>
          <ListItemAction icon={<ActivityTypeIcon item={name} />} title={name} showChevron={false} />
        </ListItemContent>
      </ListItem>
      <Divider />
    </>
  );
}
