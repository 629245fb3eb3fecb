import { Typography } from 'component-kit/basics/Typography';
import { ListItem } from 'component-kit/layout/ListItem';
import { Radio } from 'component-kit/layout/Radio';
import { type ReactElement, useMemo, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import type { SearchableItem, SearchableListProps } from '../workflowTypes';
import { ListTitle } from './ListTitle';
import { matchesSearch } from './matchesSearch';
import { NoResult } from './NoResult';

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
  const [listHeight, setListHeight] = useState(0);
  const [contentHeight, setContentHeight] = useState(0);

  if (searchText && shownItems.length === 0) return <NoResult />;
  return (
    <View style={[styles.container, containerStyle]}>
      <ListTitle title={title} canSearch={contentHeight > listHeight} />
      <FlatList
        data={shownItems}
        keyExtractor={({ key }) => String(key)}
        keyboardShouldPersistTaps="handled"
        onLayout={({ nativeEvent }) => setListHeight(nativeEvent.layout.height)}
        onContentSizeChange={(_width, height) => setContentHeight(height)}
        renderItem={({ item }) =>
          renderItem ? (
            (renderItem(item) as ReactElement)
          ) : (
            <ListItem
              testID={`searchableListItem_${item.key}`}
              accessibilityLabel={getItemText(item)}
              onPress={() => onItemSelected(item)}
              style={styles.row}
            >
              <Radio checked={item.key === selectedItem} />
              <Typography style={styles.text}>{getItemText(item)}</Typography>
            </ListItem>
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1 },
  row: { minHeight: 56, gap: 16, paddingVertical: 8 },
  text: { flex: 1 },
});
