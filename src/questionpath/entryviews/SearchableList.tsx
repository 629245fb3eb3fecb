import { type ReactElement, useMemo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import type { SearchableItem, SearchableListProps } from '../workflowTypes';
import { ListTitle } from './ListTitle';
import { matchesSearch } from './matchesSearch';
import { NoResult } from './NoResult';
import { PickableRow } from './PickableRow';
import { useIsLongList } from './useIsLongList';

/** A titled list to pick one item of. A list that is longer than the screen can be searched in the runner's bar. */
export function SearchableList<Item extends SearchableItem>({
  title,
  items = [],
  getItemText = ({ text }) => text,
  selectedItem,
  onItemSelected,
  renderItem,
  containerStyle,
}: SearchableListProps<Item>) {
  const searchText = useSelector(({ questionPath }: RootState) => questionPath.searchText);
  const shownItems = useMemo(
    () => items.filter(({ text }) => matchesSearch(text, searchText)),
    [items, searchText],
  );
  const { isLongList, listeners } = useIsLongList();

  if (searchText && shownItems.length === 0) return <NoResult />;
  return (
    <View style={[styles.container, containerStyle]}>
      <ListTitle title={title} canSearch={isLongList} />
      <FlatList
        data={shownItems}
        keyExtractor={({ key }) => String(key)}
        keyboardShouldPersistTaps="handled"
        {...listeners}
        renderItem={({ item }) =>
          renderItem ? (
            (renderItem(item) as ReactElement)
          ) : (
            <PickableRow
              testID={`searchableListItem_${item.key}`}
              text={getItemText(item)}
              isMarked={item.key === selectedItem}
              onPress={() => onItemSelected(item)}
            />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({ container: { flex: 1 } });
