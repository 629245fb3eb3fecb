import { memo } from 'react';
import { FlatList } from 'react-native';
import { Chip } from '../basics/Chip';
import { Icon } from '../icons/Icon';
import { ListItem } from '../lists/ListItem';
import { ListItemAsset } from '../lists/ListItemAsset';
import { ListItemChevron } from '../lists/ListItemChevron';
import { ListItemContent } from '../lists/ListItemContent';
import { say } from './samples';

const rows = Array.from({ length: 1000 }, (_, index) => index);

/** For the profiler: as many rows as a busy driver's history. */
export function LongList() {
  return (
    <FlatList
      testID="longList"
      data={rows}
      keyExtractor={String}
      renderItem={({ item }) => <Row index={item} />}
    />
  );
}

/** `memo`, because the list renders all its visible rows again whenever a few new ones appear. */
const Row = memo(function Row({ index }: { index: number }) {
  return (
    <ListItem bottomDivider onPress={() => {}}>
      <ListItemContent>
        <ListItemAsset
          icon={<Icon>local-shipping</Icon>}
          title={`${index + 1} ${say('vehicle')}`}
          subtitle={say('driver')}
          tag={<Chip size="small" color="warning" label={say('duration')} />}
          info1={say('place')}
        />
      </ListItemContent>
      <ListItemChevron />
    </ListItem>
  );
});
