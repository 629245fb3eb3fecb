import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Radio } from 'component-kit/inputs/Radio';
import { ListItem } from 'component-kit/lists/ListItem';
import { Overlay } from 'component-kit/overlay/Overlay';
import { useInsets } from 'component-kit/overlay/useInsets';
import { SideSheet } from 'component-kit/sheets/SideSheet';
import { useTheme } from 'component-kit/themes/useTheme';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type ActivityFilterProps, useFilterSelection } from './useFilterSelection';

export function ActivityFilterSideSheet(props: ActivityFilterProps) {
  const { backdrop } = useTheme().colors.palette.background;
  const { top } = useInsets();
  const selection = useFilterSelection(props);
  return (
    <Overlay onRequestClose={selection.close}>
      <View style={[styles.screen, { backgroundColor: backdrop, paddingTop: top }]}>
        <SideSheet
          isOpen
          openMenuWidth={420}
          handleVisible={false}
          onClose={selection.close}
          component={<ActivityFilterList {...selection} />}
        />
      </View>
    </Overlay>
  );
}

type Selection = ReturnType<typeof useFilterSelection>;

function ActivityFilterList({ choices, selected, select, ...actions }: Selection) {
  return (
    <View style={styles.fill}>
      <ActivityFilterSideSheetHeader close={actions.close} />
      <ScrollView role="radiogroup" style={styles.fill}>
        {choices.map(({ title }, index) => (
          <ListItem
            key={title}
            testID={`activityFilterListItem${index}`}
            accessibilityLabel={title}
            checked={index === selected}
            containerStyle={styles.choice}
            onPress={() => select(index)}
          >
            <Radio size="small" checked={index === selected} value={index} style={styles.radio} />
            <Typography style={styles.title}>{title}</Typography>
          </ListItem>
        ))}
      </ScrollView>
      <ActivityFilterFooter {...actions} />
    </View>
  );
}

function ActivityFilterSideSheetHeader({ close }: Pick<Selection, 'close'>) {
  const t = useTranslate();
  return (
    <View style={styles.header}>
      <IconButton testID="SideSheetClose" color="outlined" onPress={close}>
        <Icon>close</Icon>
      </IconButton>
      <Typography variant="h6" style={styles.title}>
        {t('activity2point0.history.selectTimePeriod', 'Select time period')}
      </Typography>
    </View>
  );
}

function ActivityFilterFooter({ done, reset }: Pick<Selection, 'done' | 'reset'>) {
  const t = useTranslate();
  return (
    <>
      <Divider />
      <View style={styles.footer}>
        <Button testID="clearAllFiltersTestID" variant="outlined" width="auto" onPress={reset}>
          {t('activity2point0.action.reset', 'Reset')}
        </Button>
        <Button testID="saveFiltersTestID" width="auto" onPress={done}>
          {t('activity2point0.action.doneButton', 'Done')}
        </Button>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill },
  fill: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  choice: { minHeight: 56 },
  radio: { marginHorizontal: 16 },
  title: { flexShrink: 1 },
  footer: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 16, padding: 16 },
});
