import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { getFilterRangeDisplayName } from '../../history/activityFilterChoices';

/** Names the period on view, and leads to the others. */
export function ActivityTimelineHeader({
  setOpenFilterSheet,
}: {
  setOpenFilterSheet: (isOpen: boolean) => void;
}) {
  const t = useTranslate();
  const { text } = useTheme().colors.tokens;
  const filterIndex = useSelector(({ activities }: RootState) => activities.filterIndex);
  const customRange = useSelector(({ activities }: RootState) => activities.filterCustomRange);
  return (
    <View testID="ActivityListHeader" style={styles.row}>
      <View style={styles.texts}>
        <Typography variant="h6" testID="Timeline">
          {t('activity2point0.timeline', 'Timeline')}
        </Typography>
        <Typography variant="body2" testID="HrsText" style={{ color: text.secondary }}>
          {getFilterRangeDisplayName(t, filterIndex, customRange)}
        </Typography>
      </View>
      <IconButton testID="filterButton" onPress={() => setOpenFilterSheet(true)}>
        <Icon>filter-list</Icon>
      </IconButton>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
});
