/*
 * Shows a side sheet at the start and at the end edge, each inside a box of fixed height that
 * stands for the page.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '../basics/Button';
import { Typography } from '../basics/Typography';
import { SideSheet } from '../sheets/SideSheet';
import { Sample } from './Sample';
import { say } from './samples';

export function SidePanel() {
  // One flag serves both sheets, so they open and close together, starting open. The sheets get no
  // callback, so this flag changes only through the button.
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      <Button width="auto" onPress={() => setOpen(!isOpen)}>
        {say('details')}
      </Button>
      {(['start', 'end'] as const).map((placement) => (
        <Sample key={placement} name={`SideSheet, ${placement}`}>
          <View style={{ height: 240, backgroundColor: '#cfe3d2' }}>
            <SideSheet
              placement={placement}
              isOpen={isOpen}
              openMenuWidth={220}
              handleLabel="list"
              component={<Typography style={{ padding: 16 }}>{say('long')}</Typography>}
            >
              <Typography style={{ padding: 16, textAlign: 'center' }}>{say('place')}</Typography>
            </SideSheet>
          </View>
        </Sample>
      ))}
    </>
  );
}
