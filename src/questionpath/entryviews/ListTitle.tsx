import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import { questionPathCreators } from '../actions/questionPathCreators';

interface ListTitleProps {
  title?: string;
  /** Offers the runner's search bar, unless it is open. */
  canSearch: boolean;
}

/** The question above a list of answers. */
export function ListTitle({ title = '', canSearch }: ListTitleProps) {
  const dispatch = useDispatch();
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchBarVisible);
  return (
    <View style={styles.row}>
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
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 16, marginBottom: 8 },
  title: { flex: 1 },
});
