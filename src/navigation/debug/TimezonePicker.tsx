import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { ListItem } from 'component-kit/layout/ListItem';
import { ListItemAction } from 'component-kit/layout/ListItemAction';
import { Radio } from 'component-kit/layout/Radio';
import { Fragment } from 'react';
import { ScrollView } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { configActions } from '../../core/configuration/state/configActions';
import type { AppDispatch } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import { QPModalDialog } from '../../questionpath/screens/QPModalDialog';
import { debugTimezones } from './debugTimezones';

const { Europe, America, Asia, Utc } = debugTimezones;
const zones = [...Object.values(Europe), ...Object.values(America), ...Object.values(Asia), Utc];

export function TimezonePicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const timezone = useSelector(({ config }: RootState) => config.user.timezone);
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
            <ListItem testID={zone} onPress={() => choose(zone)}>
              <ListItemAction title={zone} icon={<Radio checked={zone === timezone} />} showChevron={false} />
            </ListItem>
            <Divider />
          </Fragment>
        ))}
      </ScrollView>
    </QPModalDialog>
  );
}
