/*
 * Shows cards, panels, tiles, info boxes and a price box with sample texts. There is no state, and
 * the only handler does nothing, so selection and colour mode are fixed by properties. A card's
 * lower part is put together here from a text and a view, which take their styles from the theme.
 */
import { View } from 'react-native';
import { Button } from '../basics/Button';
import { Paper } from '../basics/Paper';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { BasicInfoBox } from '../indicators/BasicInfoBox';
import { Panel, TouchablePanel } from '../indicators/Panel';
import { Pricing } from '../indicators/Pricing';
import { Tile } from '../indicators/Tile';
import { Card } from '../layout/Card';
import { CardHeader } from '../layout/CardHeader';
import { useTheme } from '../themes/useTheme';
import { Sample } from './Sample';
import { picture, say } from './samples';

export function Cards() {
  // Holds two styles, one for the description and one for the row with the button. They are read
  // through the hook, so the samples follow the theme in use.
  const { CardFooter } = useTheme();
  // The first three cards have the same content, so what differs between them comes from `variant`
  // alone. The fourth has an `onPress` and a header without an icon or a status. The third
  // BasicInfoBox leaves out the image, which shows the box without one. `price` is passed as text,
  // so its two decimals are written by the caller.
  return (
    <>
      <Sample name="Card, CardHeader" style={{ backgroundColor: '#EEF1F4', padding: 16 }}>
        {(['default', 'outlined', 'elevated'] as const).map((variant) => (
          <Card key={variant} variant={variant}>
            <CardHeader
              leftIcon={<Icon>event-note</Icon>}
              title={say('place')}
              subtitle={say('driver')}
              statusChip={say('done')}
            />
            <Typography style={CardFooter.descriptionContainerStyle}>{say('long')}</Typography>
            <View style={CardFooter.actionButtonContainerStyle}>
              <Button variant="text">{say('details')}</Button>
            </View>
          </Card>
        ))}
        <Card variant="outlined" onPress={() => {}}>
          <CardHeader title={say('activity')} subtitle={say('short')} />
        </Card>
      </Sample>
      <Sample name="Paper, Panel, TouchablePanel, Tile">
        <Paper style={{ padding: 16 }}>
          <Typography>{say('short')}</Typography>
        </Paper>
        <Panel style={{ padding: 16 }}>
          <Typography>{say('short')}</Typography>
        </Panel>
        <TouchablePanel style={{ padding: 16 }}>
          <Typography>{say('short')}</Typography>
        </TouchablePanel>
        <Tile>
          <Typography>{say('short')}</Typography>
        </Tile>
      </Sample>
      <Sample name="BasicInfoBox">
        <BasicInfoBox title={say('vehicle')} extraInfo={say('driver')} image={picture} />
        <BasicInfoBox isSelected title={say('vehicle')} extraInfo={say('place')} image={picture} />
        <BasicInfoBox colorMode="darkMode" title={say('vehicle')} extraInfo={say('driver')} />
      </Sample>
      <Sample name="Pricing">
        <Pricing title={say('vehicle')} price="12.50" info={[say('short')]} button={{ title: say('save') }} />
      </Sample>
    </>
  );
}
