/*
 * Shows app bars, tabs, navigation bars and page headers with texts from `say`. Where a selection
 * has to move, the state is kept here and handed down: the two Tabs share one index, while each
 * MainBar holds its own. Other presses go to a handler that does nothing.
 */
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { Avatar } from '../indicators/Avatar';
import { PageHeader } from '../indicators/PageHeader';
import { InViewNavBar, type InViewNavBarPageProps } from '../inputs/InViewNavBar';
import { alertStyles } from '../inputs/InViewNavBarTab';
import { AppBar } from '../layout/AppBar';
import { BottomNavigation } from '../layout/BottomNavigation';
import { BottomNavigationAction } from '../layout/BottomNavigationAction';
import { Tabs } from '../layout/Tabs';
import { Sample } from './Sample';
import { say } from './samples';

const press = () => {};

export function Bars() {
  // Shared by both Tabs samples, so a press in one moves the selection in the other too.
  const [tab, setTab] = useState(0);
  // Follows the window, so the page headers change kind when it is resized: a width of 599 gives
  // 'phone', 600 gives 'tablet'.
  const { width } = useWindowDimensions();
  // One element used in several bars. An element is only a description, so React mounts a separate
  // button in each place.
  const back = (
    <IconButton testID="back" onPress={press}>
      <Icon>arrow-back</Icon>
    </IconButton>
  );
  const avatar = (
    <Avatar size={40} title="AV" onPress={press} containerStyle={{ backgroundColor: 'purple' }} />
  );
  // The nested maps draw four bars, two placements times two titles; the key needs the title
  // because the placement is the same within an inner list. The error bar's title sets white
  // itself, while the warning bar's keeps the colour of Typography. For the page headers, `String`
  // turns the missing subtitle into 'undefined', so that header has a key too.
  return (
    <>
      <Sample name="AppBar">
        {(['left', 'center'] as const).map((placement) =>
          [say('activity'), say('place')].map((title) => (
            <AppBar
              key={placement + title}
              placement={placement}
              leftComponent={back}
              centerComponent={<Typography variant="h6">{title}</Typography>}
              rightComponent={avatar}
            />
          )),
        )}
        <AppBar color="warning" centerComponent={<Typography variant="h6">{say('activity')}</Typography>} />
        <AppBar
          color="error"
          centerComponent={
            <Typography variant="h6" style={{ color: 'white' }}>
              {say('activity')}
            </Typography>
          }
        />
      </Sample>
      <Sample name="Tabs">
        <Tabs buttons={[say('activities'), say('registrations')]} selectedIndex={tab} onPress={setTab} />
        <Tabs
          placement="left"
          buttons={[say('activities'), say('registrations')]}
          selectedIndex={tab}
          onPress={setTab}
        />
      </Sample>
      <Sample name="InViewNavBar" style={{ height: 60 }}>
        <InViewNavBar>
          <Page tabId={0} tabTitle={say('activities')} alertStyle={alertStyles.warning} />
          <Page tabId={1} tabTitle={say('schedule')} alertStyle={alertStyles.alarm} />
        </InViewNavBar>
      </Sample>
      <Sample name="BottomNavigation">
        <MainBar placement="bottom" />
        <View style={{ height: 300 }}>
          <MainBar placement="left" />
        </View>
      </Sample>
      <Sample name="PageHeader">
        {[undefined, say('place')].map((subtitle) => (
          <PageHeader
            key={String(subtitle)}
            deviceType={width < 600 ? 'phone' : 'tablet'}
            icon={<Icon>event-note</Icon>}
            avatar={<Avatar title="AV" />}
            title={say('vehicle')}
            subtitle={subtitle}
            statusChip={say('done')}
            statusChipColor="success"
            actions={[
              {
                mainAction: { action: say('details'), onPress: press },
                altAction1: { action: say('cancel'), onPress: press },
                altAction2: { action: say('save'), onPress: press },
              },
            ]}
          />
        ))}
      </Sample>
    </>
  );
}

/**
 * Draws the title alone. `tabId` and `alertStyle` belong to the same properties but have no effect
 * inside the page.
 */
function Page({ tabTitle }: InViewNavBarPageProps) {
  return <Typography>{tabTitle}</Typography>;
}

/**
 * `name` is both the argument of `say` and the React key, so it has to be unique and have a text.
 * `badge` is left out where an entry has none. `as const` keeps the names and icons as literal
 * types instead of plain strings.
 */
const entries = [
  { name: 'activities', icon: 'watch-later' },
  { name: 'schedule', icon: 'note', badge: '' },
  { name: 'messages', icon: 'message', badge: '12' },
  { name: 'registrations', icon: 'event-note' },
  { name: 'vehicle', icon: 'settings' },
] as const;

/**
 * Each instance has its own selection, so the bottom bar and the left bar move independently.
 */
function MainBar({ placement }: { placement: 'bottom' | 'left' }) {
  const [shown, setShown] = useState(0);
  // The rest pattern collects what is left after `name` and `icon`: 'messages' passes a badge of
  // '12', while 'activities' passes no badge property at all. A field added to an entry would
  // reach the action the same way. Comparing the index with `shown` selects exactly one entry, at
  // first 'activities'.
  return (
    <BottomNavigation placement={placement} containerStyle={{ borderWidth: 1, borderColor: '#E0E0E0' }}>
      {entries.map(({ name, icon, ...badge }, index) => (
        <BottomNavigationAction
          key={name}
          {...badge}
          placement={placement}
          icon={<Icon>{icon}</Icon>}
          label={say(name)}
          selected={index === shown}
          onPress={() => setShown(index)}
        />
      ))}
    </BottomNavigation>
  );
}
