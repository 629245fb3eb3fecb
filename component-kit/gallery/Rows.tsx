/*
 * Shows list rows built in the two ways the kit offers: `version2` rows described by props, and
 * rows composed from child parts such as content, chevron, action or checkbox. `ListItemAdvanced`
 * comes last and stands alone, without a `ListItem` around it. One checkbox is live; the other
 * rows keep constant values.
 */
import { useState } from 'react';
import { Chip } from '../basics/Chip';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { Avatar } from '../indicators/Avatar';
import { Radio } from '../inputs/Radio';
import { ListItem } from '../lists/ListItem';
import { ListItemAction } from '../lists/ListItemAction';
import { ListItemAdvanced } from '../lists/ListItemAdvanced';
import { ListItemAsset } from '../lists/ListItemAsset';
import { ListItemButtonGroup } from '../lists/ListItemButtonGroup';
import { ListItemCheckBox } from '../lists/ListItemCheckBox';
import { ListItemChevron } from '../lists/ListItemChevron';
import { ListItemContent } from '../lists/ListItemContent';
import { ListItemInput } from '../lists/ListItemInput';
import { ListItemText } from '../lists/ListItemText';
import { Sample } from './Sample';
import { say } from './samples';

/**
 * Given to rows and actions that need a press handler but have nothing to do in the gallery.
 */
const press = () => {};

export function Rows() {
  // Drives only the first checkbox. The second one is fixed as checked and indeterminate, and its
  // presses go to the empty handler.
  const [isChecked, setChecked] = useState(true);
  // The samples set `gap: 0` to override the default of 12, so that rows touch and their dividers
  // read as in a real list. The asset rows use their title as key, so the two texts must differ.
  // Rows holding a checkbox, text, input or button group get their padding through
  // `containerStyle` and have no `onPress` of their own, which leaves presses to the control
  // inside. In the button group `selectedIndex={0}` marks the first label, `done`. The two
  // advanced rows show different slots: the first has a left component, status, body and actions,
  // the second a right component and an info block.
  return (
    <>
      <Sample name="ListItem, version2" style={{ gap: 0 }}>
        <ListItem
          version="version2"
          topDivider
          bottomDivider
          onPress={press}
          leftComponent={<Avatar title="AV" />}
          title={say('driver')}
          subtitle={say('place')}
          rightComponent={<Chip size="small" color="info" label={say('done')} />}
        />
        <ListItem version="version2" selected bottomDivider onPress={press} title={say('driver')} />
        <ListItem version="version2" disabled onPress={press} title={say('driver')} subtitle={say('short')} />
      </Sample>
      <Sample name="ListItemAsset, ListItemChevron, ListItemContent" style={{ gap: 0 }}>
        {[say('vehicle'), say('place')].map((title) => (
          <ListItem key={title} bottomDivider onPress={press}>
            <ListItemContent>
              <ListItemAsset
                icon={<Icon>local-shipping</Icon>}
                title={title}
                subtitle={say('driver')}
                tag={<Chip size="small" color="warning" label={say('duration')} />}
                info1={say('long')}
                infoNumberOfLines={2}
              />
            </ListItemContent>
            <ListItemChevron />
          </ListItem>
        ))}
      </Sample>
      <Sample name="ListItemAction" style={{ gap: 0 }}>
        <ListItem bottomDivider onPress={press}>
          <ListItemAction icon={<Icon>watch-later</Icon>} title={say('start')} />
        </ListItem>
        <ListItem onPress={press}>
          <ListItemAction showChevron={false} icon={<Radio size="small" checked />} title={say('long')} />
        </ListItem>
      </Sample>
      <Sample name="ListItemCheckBox, ListItemText, ListItemInput, ListItemButtonGroup" style={{ gap: 0 }}>
        <ListItem bottomDivider containerStyle={{ padding: 16 }}>
          <ListItemCheckBox checked={isChecked} title={say('long')} onPress={() => setChecked(!isChecked)} />
        </ListItem>
        <ListItem bottomDivider containerStyle={{ padding: 16, gap: 16 }}>
          <ListItemCheckBox size="medium" checked indeterminate onPress={press} />
          <ListItemText>{say('place')}</ListItemText>
        </ListItem>
        <ListItem bottomDivider containerStyle={{ padding: 16, gap: 16 }}>
          <ListItemText>{say('code')}</ListItemText>
          <ListItemInput value="ABC-123" accessibilityLabel={say('code')} />
        </ListItem>
        <ListItem containerStyle={{ padding: 16, gap: 16 }}>
          <ListItemText>{say('activity')}</ListItemText>
          <ListItemButtonGroup buttons={[say('done'), say('cancel')]} selectedIndex={0} />
        </ListItem>
      </Sample>
      <Sample name="ListItemAdvanced" style={{ gap: 0 }}>
        <ListItemAdvanced
          leftComponent={<Icon>watch-later</Icon>}
          title={say('activity')}
          subtitle={say('place')}
          statusChip={say('done')}
          bodyText={say('long')}
          showChevron
          actions={[
            {
              mainAction: { action: say('save'), onPress: press },
              altAction1: { action: say('cancel'), onPress: press },
              altAction2: { action: say('details'), onPress: press },
            },
          ]}
        />
        <ListItemAdvanced
          title={say('activity')}
          subtitle={say('short')}
          showChevron
          rightComponent={
            <IconButton testID="more">
              <Icon>more-vert</Icon>
            </IconButton>
          }
          infoBlock={<Chip size="small" label={say('duration')} />}
        />
      </Sample>
    </>
  );
}
