import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { ProgressCircle } from 'component-kit/timers/ProgressCircle';
import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { orientationConstants } from '@/core/constants/appConstants';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { ShownItem } from '../planningPageUtilities';
import { onPressPlanningInfoItem, renderSnackBarNavigationFunction } from './planningInfoActions';
import { getDescriptionLines, type InfoEntry, InfoTabIconNames, tripInfoAdapter } from './tripInfoAdapter';

/** The links, the documents and the comment that the office has given a trip, a place or a job. */
export function InfoBlock({ current }: { current: ShownItem }) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  const isLandscape = useSelector(({ device }: RootState) =>
    device.orientation.startsWith(orientationConstants.landscape),
  );
  const documents = useSelector(({ planning }: RootState) => planning.planningDocument);
  useFetchedDocument(current);

  const sections = tripInfoAdapter(current.PlanningConfig, current.PlanningId, documents, t) ?? [];
  const lines = getDescriptionLines(current.Comment);
  const isSideBySide = isTablet && sections.length > 0;
  return (
    <View testID="infoBlock" style={isSideBySide && styles.sideBySide}>
      <View style={isSideBySide && styles.column}>
        {sections.map(({ title, data }) => (
          <View key={title}>
            <Heading text={title} />
            {data.map((entry, row) => (
              <View key={`${entry.Name} ${entry.link} ${entry.id}`}>
                {row > 0 && <Divider />}
                <InfoRow entry={entry} item={current} />
              </View>
            ))}
          </View>
        ))}
      </View>
      <View style={isSideBySide && { flex: isLandscape ? 2 : 1 }}>
        {lines.length > 0 && (
          <>
            <Heading text={t('planningPage.infoDataTitle', 'Description')} />
            <Typography variant="body1" style={styles.description}>
              {lines.join('\n')}
            </Typography>
          </>
        )}
      </View>
    </View>
  );
}

/** Opens a document when it has been fetched, unless the driver has turned to something else meanwhile. */
function useFetchedDocument({ Displaytext = '' }: ShownItem): void {
  const dispatch = useDispatch<AppDispatch>();
  const isFocused = usePageFocus();
  const fetched = useSelector(({ planning }: RootState) =>
    planning.downloadIconUpdateOnProgress === 100 ? planning.documentSnackBarDetails : undefined,
  );
  useEffect(() => {
    if (!isFocused || !fetched?.filePath || fetched.planningItemName !== Displaytext) return;
    void renderSnackBarNavigationFunction(fetched.filePath, fetched.fileType, dispatch);
  }, [dispatch, isFocused, fetched, Displaytext]);
}

function InfoRow({ entry, item }: { entry: InfoEntry; item: ShownItem }) {
  const dispatch = useDispatch<AppDispatch>();
  const { palette, tokens } = useTheme().colors;
  const { iconName, Name, fileName } = entry;
  const progress = useSelector(({ planning }: RootState) =>
    fileName !== undefined && planning.planningDocument.inProgress[item.PlanningId]?.includes(fileName)
      ? planning.downloadIconUpdateOnProgress
      : undefined,
  );
  return (
    <Pressable
      role="button"
      onPress={() => onPressPlanningInfoItem(entry, item.PlanningId, item.Displaytext ?? '', dispatch)}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: tokens.surface.state.hover }]}
    >
      {progress === undefined ? (
        <Icon
          testID={`icon_${iconName}`}
          type={iconName === InfoTabIconNames.DownloadSuccess ? 'material-icons' : undefined}
          color={palette.primary.main}
        >
          {iconName}
        </Icon>
      ) : (
        <ProgressCircle
          testID="downloadProgress"
          percentage={progress}
          circleSize={25}
          progressBarWidth={4}
        />
      )}
      <View style={styles.name}>
        <Typography variant="body1">{Name}</Typography>
        {progress !== undefined && <Typography variant="body2">{`${progress}% downloaded`}</Typography>}
      </View>
    </Pressable>
  );
}

function Heading({ text }: { text: string }) {
  return (
    <Typography variant="body1Bold" style={styles.heading}>
      {text}
    </Typography>
  );
}

const styles = StyleSheet.create({
  sideBySide: { flexDirection: 'row' },
  column: { flex: 1 },
  name: { flexShrink: 1, minWidth: 0 },
  heading: { marginHorizontal: 16, marginTop: 16, marginBottom: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 4,
  },
  description: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: 16,
    marginTop: 8,
    marginBottom: 16,
    lineHeight: 26,
  },
});
