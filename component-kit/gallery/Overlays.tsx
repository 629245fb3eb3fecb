/*
 * Opens dialogs, sheets and previews from a row of buttons, and shows a menu placed within the
 * page. A button stores its overlay's name; the matching function in `overlays` is then called
 * with a `close` callback that clears the name again. As one name is stored, at most one of these
 * overlays is open at a time. The menu has its own flag and is independent of them.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { AttachmentPreview } from '../attachments/AttachmentPreview';
import { Button } from '../basics/Button';
import { Menu } from '../basics/Menu';
import { Typography } from '../basics/Typography';
import { Backdrop } from '../dialogs/Backdrop';
import { Dialog } from '../dialogs/Dialog';
import { DialogActions } from '../dialogs/DialogActions';
import { DialogTitle } from '../dialogs/DialogTitle';
import { Icon } from '../icons/Icon';
import { CircularProgress } from '../indicators/CircularProgress';
import { DropdownSheet } from '../inputs/DropdownSheet';
import { MenuItem } from '../layout/MenuItem';
import { AnimatedBottomSheet } from '../sheets/AnimatedBottomSheet';
import { BottomSheet } from '../sheets/BottomSheet';
import { Sample } from './Sample';
import { picture, say } from './samples';

/**
 * The same picture three times, so only the position tells the entries apart.
 */
const pictures = [{ attachment: picture }, { attachment: picture }, { attachment: picture }];
const names = ['activity', 'schedule', 'place', 'long'] as const;
/**
 * Built once when the module loads and shared by all the sheets with a menu list, so the texts are
 * fixed from then on.
 */
const rows = names.map((name) => ({
  title: say(name),
  icon: <Icon>local-shipping</Icon>,
  onPress: () => {},
}));

/**
 * The key is the button's label and, after `open`, its test id: `Dialog` gives `openDialog`. A key
 * `Menu` would clash with the `openMenu` button below. The entries are called as plain functions,
 * not rendered as components, so they must not use hooks themselves; `Busy` is a component for
 * that reason.
 */
const overlays: Readonly<Record<string, (close: () => void) => ReactNode>> = {
  Dialog: (close) => (
    <Dialog onBackdropPress={close}>
      <DialogTitle title={say('activity')} onClose={close} />
      <View style={{ padding: 16 }}>
        <Typography>{say('long')}</Typography>
      </View>
      <DialogActions action={say('save')} altAction={say('cancel')} onAction={close} onAltAction={close} />
    </Dialog>
  ),
  Backdrop: (close) => (
    <Backdrop open onBackdropPress={close} onRequestClose={close}>
      <Typography style={{ padding: 32 }}>{say('short')}</Typography>
    </Backdrop>
  ),
  BottomSheet: (close) => <BottomSheet open onClose={close} title={say('activities')} menuItemList={rows} />,
  // The same sheet as above with two more flags.
  OpenWith: (close) => (
    <BottomSheet
      open
      onClose={close}
      title={say('activities')}
      menuItemList={rows}
      isSuggestionRequest
      showJustOnceAlwaysButtons
    />
  ),
  DropdownSheet: (close) => (
    <DropdownSheet onClose={close}>
      <Typography style={{ padding: 16 }}>{say('long')}</Typography>
    </DropdownSheet>
  ),
  // Finishing and dismissing both just close; the chosen row is not kept.
  Filter: (close) => (
    <AnimatedBottomSheet
      open
      onClose={close}
      onDone={close}
      variant="PatternBottomSheet"
      title={say('activities')}
      menuItemList={rows}
      checkedRadio={1}
      showCustomDate
      initialHeight="55%"
      maxHeight="55%"
    />
  ),
  Details: (close) => (
    <AnimatedBottomSheet
      open
      onClose={close}
      title={say('activity')}
      subTitle="12 Mar"
      actionButtonText={say('details')}
      menuItemList={rows}
    />
  ),
  // The ring's figures agree with its text: 2700 seconds are 45 minutes, and the end value of 900
  // is a third of that.
  Ring: (close) => (
    <AnimatedBottomSheet
      open
      onClose={close}
      variant="BSWithCircularProgress"
      title={say('activity')}
      isFocused
      selectedObject={{
        duration: 2700,
        endValue: 900,
        fixedText: '45m',
        textDivider: true,
        subTitle1: say('activity'),
        subText1: say('duration'),
        detailedTitle: say('driver'),
        detailedDescription: say('long'),
      }}
    />
  ),
  Spinner: (close) => <Busy onEnd={close} />,
  AttachmentPreview: (close) => (
    <AttachmentPreview
      open
      list={pictures}
      clickIndex={1}
      onClose={close}
      onDelete={() => {}}
      onRotate={() => {}}
    />
  ),
};

export function Overlays() {
  // Undefined means closed. An overlay is mounted with `open` already true and is removed on
  // close, so it never gets `open={false}` from here.
  const [open, setOpen] = useState<string>();
  const [isMenuOpen, setMenuOpen] = useState(false);
  // The menu can reach 48 + 240 = 288 from the top of its sample, which the minimum height of 300
  // leaves room for.
  return (
    <>
      <Sample name="Over the whole screen" row>
        {Object.keys(overlays).map((name) => (
          <Button key={name} testID={`open${name}`} variant="outlined" onPress={() => setOpen(name)}>
            {name}
          </Button>
        ))}
      </Sample>
      {open && overlays[open]?.(() => setOpen(undefined))}
      <Sample name="Menu, in the page" style={{ minHeight: 300 }}>
        <Button width="auto" testID="openMenu" onPress={() => setMenuOpen(!isMenuOpen)}>
          {say('details')}
        </Button>
        <Menu open={isMenuOpen} containerStyle={{ position: 'absolute', top: 48, maxHeight: 240 }}>
          {names.map((name) => (
            <MenuItem key={name} value={name} divider onPress={() => setMenuOpen(false)}>
              <Icon>local-shipping</Icon>
              <Typography style={{ flexShrink: 1, marginStart: 16 }}>{say(name)}</Typography>
            </MenuItem>
          ))}
        </Menu>
      </Sample>
    </>
  );
}

/** Blocks the gallery for a while, as a request would. */
function Busy({ onEnd }: { onEnd: () => void }) {
  // Without a dependency list this runs after each render: the cleanup cancels the earlier timer
  // and a new one starts with the current `onEnd`. Three seconds after the last render the overlay
  // closes; unmounting earlier cancels the call.
  useEffect(() => {
    const timer = setTimeout(onEnd, 3000);
    return () => clearTimeout(timer);
  });
  return <CircularProgress blockUI description={say('search')} />;
}
