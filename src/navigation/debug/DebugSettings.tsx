import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Colors } from 'component-kit/indicators/Colors';
import { Radio } from 'component-kit/inputs/Radio';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemAction } from 'component-kit/lists/ListItemAction';
import { Fragment, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { MileagePopupOptions } from '@/core/configuration/options/configurationOptions';
import { configActions } from '@/core/configuration/state/configActions';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { QPModalDialog } from '@/questionpath/screens/QPModalDialog';
import { debugStyles } from './debugStyles';

/** The time zones to try the app in. */
const debugTimezones = {
  Europe: { Brussels: 'Europe/Brussels' },
  America: { NewYork: 'America/New_York' },
  Asia: { India: 'Asia/Colombo' },
  Utc: 'UTC',
} as const;

const { Europe, America, Asia, Utc } = debugTimezones;
const zones = [...Object.values(Europe), ...Object.values(America), ...Object.values(Asia), Utc];

const longestInterval = 180;
const stepOfInterval = 10;
const mileageOptions = [
  MileagePopupOptions.DontShowPopup,
  MileagePopupOptions.ShowPopupWithMileageQuestionWithPlanningOnly,
  MileagePopupOptions.ShowPopupWithMileageQuestionForEachActivity,
].map((option) => MileagePopupOptions[option] as keyof typeof MileagePopupOptions);

/** Changes the settings of the reminders, for the whole app and at once. */
export function DebugSettings() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { size, colorMode } = useSelector(({ device }: RootState) => device);
  const { general, questionPath, user } = useSelector(({ config }: RootState) => config);
  const [mileageStep, setMileageStep] = useState(0);
  const [isPickerOpen, setIsPickerOpen] = useState(false);

  const change = (patch: Parameters<typeof configActions.setPartialConfig>[0]) =>
    dispatch(configActions.setPartialConfig(patch));
  const setInterval = (seconds: number) =>
    change({
      questionPath: {
        whatHappensRepeatIntervalInSec: Math.min(longestInterval, Math.max(0, seconds)),
      },
    });
  const { closeQpWhenDriving, whatHappensRepeatIntervalInSec: interval, mileagePopup } = questionPath;
  const beeps = beepModes[general.popupBeepBehaviour ?? 'RepetitiveBeep'];
  const isPopup = general.popupWhenInBackground === 'Popup';
  const changeMileagePopup = () => {
    change({ questionPath: { mileagePopup: mileageOptions[mileageStep] } });
    setMileageStep((mileageStep + 1) % mileageOptions.length);
  };

  return (
    <>
      <View style={debugStyles.column}>
        <Button
          size={size}
          onPress={() =>
            change({
              questionPath: {
                closeQpWhenDriving: closeQpWhenDriving === 'Enabled' ? 'Disabled' : 'Enabled',
              },
            })
          }
        >
          {`${t('driveStateOverview.closeQpWhenDriving', 'CloseQpWhenDriving: ')}${closeQpWhenDriving}`}
        </Button>
        <View style={debugStyles.row}>
          <Typography style={{ color: Colors[colorMode].dialog_content_text_color }}>
            {`${t('driveStateOverview.whatHappensPopupInterval', 'whatHappensPopupInterval: ')}${interval}`}
          </Typography>
          <Button size={size} onPress={() => setInterval(interval - stepOfInterval)}>
            {'<'}
          </Button>
          <Button size={size} onPress={() => setInterval(interval + stepOfInterval)}>
            {'>'}
          </Button>
        </View>
        <Button size={size} onPress={() => change({ general: { popupBeepBehaviour: beeps.next } })}>
          {`${t('driveStateOverview.beepMode', 'Popup Beep Mode: ')}${beeps.label}`}
        </Button>
        <Button
          size={size}
          onPress={() => change({ general: { popupWhenInBackground: isPopup ? 'Notification' : 'Popup' } })}
        >
          {`${t('driveStateOverview.popupMode', 'Popup When In Background: ')}${isPopup ? 'Popup' : 'Notification'}`}
        </Button>
      </View>
      <View style={debugStyles.row}>
        <Button onPress={changeMileagePopup}>{`MileagePopup: ${mileagePopup}`}</Button>
      </View>
      <View style={debugStyles.row}>
        <Button size={size} onPress={() => setIsPickerOpen(true)}>
          {user.timezone?.trim() ? user.timezone : t('debug.noTimeZoneSet', 'No time zone set')}
        </Button>
      </View>
      <TimezonePicker visible={isPickerOpen} onClose={() => setIsPickerOpen(false)} />
    </>
  );
}

const beepModes = {
  NoBeep: { label: 'No Beep', next: 'SingleBeep' },
  SingleBeep: { label: 'Single Beep', next: 'RepetitiveBeep' },
  RepetitiveBeep: { label: 'Repetitive Beep', next: 'NoBeep' },
} as const;

function TimezonePicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const timezone = useTimeZone();
  const choose = (zone: string) => {
    dispatch(configActions.setTimezone(zone));
    onClose();
  };
  return (
    <QPModalDialog
      visible={visible}
      title={t('debug.selectATimezone', 'Select a timezone')}
      icon={<Icon>close</Icon>}
      onClose={onClose}
    >
      <ScrollView>
        {zones.map((zone) => (
          <Fragment key={zone}>
            <ListItem testID={zone} checked={zone === timezone} onPress={() => choose(zone)}>
              <ListItemAction title={zone} icon={<Radio checked={zone === timezone} />} showChevron={false} />
            </ListItem>
            <Divider />
          </Fragment>
        ))}
      </ScrollView>
    </QPModalDialog>
  );
}
