import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { type ReactElement, useMemo, useState } from 'react';
import { FlatList, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { toPlainDigits } from '@/core/utils/toPlainDigits';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import type { SearchableItem, SearchableListProps } from '@/questionpath/workflowTypes';
import { PickableRow } from './PickableRow';

/** Without a search text everything matches. */
export const matchesSearch = (text = '', searchText = ''): boolean =>
  toPlainDigits(text).toLowerCase().includes(toPlainDigits(searchText).toLowerCase());

/**
 * A titled list from which the driver picks one item. When the list is longer than the screen, it can be searched from
 * the app bar of the workflow.
 */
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
  const { isLongList, listeners, onTitleLayout } = useIsLongList();

  if (searchText && shownItems.length === 0) return <NoResult />;
  return (
    <View style={[styles.container, containerStyle]}>
      <FlatList
        data={shownItems}
        ListHeaderComponent={<ListTitle title={title} canSearch={isLongList} onLayout={onTitleLayout} />}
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

/** A list can be searched when it is longer than its view. */
export const determineSearch = (contentHeight: number, viewHeight: number): boolean =>
  viewHeight < contentHeight;

/** Whether a list is longer than its view, whatever the length of the title in it. The two listeners belong on the list. */
export function useIsLongList() {
  const [viewHeight, setViewHeight] = useState(0);
  const [allHeight, setAllHeight] = useState(0);
  const [titleHeight, setTitleHeight] = useState(0);
  const contentHeight = allHeight - titleHeight;
  return {
    isLongList: determineSearch(contentHeight, viewHeight),
    viewHeight,
    contentHeight,
    listeners: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => setViewHeight(nativeEvent.layout.height),
      onContentSizeChange: (_width: number, height: number) => setAllHeight(height),
    },
    onTitleLayout: ({ nativeEvent }: LayoutChangeEvent) => setTitleHeight(nativeEvent.layout.height),
  };
}

/** Shown when no item of the list matches the search. */
export function NoResult() {
  const t = useTranslate();
  return (
    <EmptyState
      color="info"
      icon={<Icon>info</Icon>}
      title={t('questionPath.noResultFound', 'No result found')}
      subtitle={t('questionPath.noResultDesc', "We can't find any item matching your search")}
    />
  );
}

interface ListTitleProps {
  title?: string;
  /** Shows the button that opens the search bar. */
  canSearch: boolean;
  onLayout: (event: LayoutChangeEvent) => void;
}

/** The question above a list of answers. It scrolls with them, since a long one would leave them no room. */
export function ListTitle({ title = '', canSearch, onLayout }: ListTitleProps) {
  const dispatch = useDispatch();
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  return (
    <View style={styles.row} onLayout={onLayout}>
      <Typography variant="h6" style={styles.title}>
        {title}
      </Typography>
      {canSearch && !isSearching && (
        <IconButton
          color="outlined"
          testID="searchButton"
          accessibilityLabel="search"
          onPress={() => dispatch(questionPathCreators.setSearchBarVisible(true))}
        >
          <Icon>search</Icon>
        </IconButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 16, marginBottom: 8 },
  title: { flex: 1 },
});
