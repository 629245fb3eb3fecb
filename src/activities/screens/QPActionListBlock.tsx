import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ListItem } from 'component-kit/lists/ListItem';
import { useTheme } from 'component-kit/themes/useTheme';
import { type Action, ActionType } from 'questionpath';
import { memo, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { serverText } from '@/questionpath/serverText';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { type ActionColor, ActionIcon } from './ActionIcon';
import { OdoMeterEntryDialog } from './OdoMeterEntryDialog';

interface QPActionListBlockProps {
  actions: readonly Action[];
  /** `mileage` is absent when it was not asked for. */
  onSelectAction: (action: Action, mileage?: number) => void | Promise<void>;
  /** The name of the icon of every item. */
  icon: string;
  iconColor: ActionColor;
}

/** The actions that the driver can start. For some the mileage is asked first. */
export const QPActionListBlock = memo(function QPActionListBlock({
  actions,
  onSelectAction,
  icon,
  iconColor,
}: QPActionListBlockProps) {
  // Only to be drawn again when the company's texts come in another language.
  useTranslate();
  const { divider } = useTheme().colors.palette.other;
  const isTablet = useIsTablet();
  const mileagePopup = useSelector(({ config }: RootState) => config.questionPath.mileagePopup);
  const [asked, setAsked] = useState<Action>();

  const needsMileage = ({ actionType, planningEntryCount = 0 }: Action) => {
    if (actionType === ActionType.Registration) return false;
    return (
      mileagePopup === 'ShowPopupWithMileageQuestionForEachActivity' ||
      (mileagePopup === 'ShowPopupWithMileageQuestionWithPlanningOnly' && planningEntryCount > 0)
    );
  };

  if (asked) {
    return (
      <OdoMeterEntryDialog
        visible
        action={asked}
        onConfirm={async (mileage) => {
          await onSelectAction(asked, mileage);
          setAsked(undefined);
        }}
        onCancel={() => setAsked(undefined)}
        containerStyle={styles.dialog}
      />
    );
  }

  const columns = isTablet ? 2 : 1;
  return (
    <View
      style={styles.block}
      onStartShouldSetResponderCapture={() => {
        isSignOutProfileEnabled();
        return false;
      }}
    >
      <FlatList
        // A new list for another number of columns, which a list cannot change.
        key={columns}
        data={actions}
        numColumns={columns}
        bounces={false}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item, index }) => (
          <View
            style={[
              isTablet && styles.half,
              isTablet && index % 2 === 0 && { borderEndWidth: 1, borderEndColor: divider },
            ]}
          >
            <ListItem
              testID="qpActionListItem"
              onPress={() => (needsMileage(item) ? setAsked(item) : void onSelectAction(item))}
            >
              <View style={styles.row}>
                <Typography style={styles.name}>{serverText(item.textId)}</Typography>
                <ActionIcon name={icon} color={iconColor} />
              </View>
            </ListItem>
            <Divider />
          </View>
        )}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  // Two rows, and the beginning of the next.
  block: { flex: 1, minHeight: 160 },
  dialog: { margin: 16 },
  half: { width: '50%' },
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 64,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  name: { flex: 1 },
});
