/*
 * Shows buttons, inputs, chips and tags in their variants, sizes and states. Buttons draws the
 * samples without state and mounts two helpers: Choices, which holds the state of the inputs, and
 * Labels, which draws chips and tags. Because the state lives in Choices, a change there does not
 * render the button samples again. Several controls share one value, so using one also moves
 * another.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '../basics/Button';
import { ButtonGroup } from '../basics/ButtonGroup';
import { Chip } from '../basics/Chip';
import { Fab } from '../basics/Fab';
import { IconButton } from '../basics/IconButton';
import { Image } from '../basics/Image';
import { Tag } from '../basics/Tag';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { appleLogoSmall, googleLogoSmall } from '../images/logos';
import { Avatar } from '../indicators/Avatar';
import { CheckBox } from '../inputs/CheckBox';
import { Radio } from '../inputs/Radio';
import { Rating } from '../inputs/Rating';
import { Slider } from '../inputs/Slider';
import { Switch } from '../inputs/Switch';
import { SocialIcon } from '../layout/SocialIcon';
import { tagTheme } from '../themes/components/tagTheme';
import { Sample } from './Sample';
import { say } from './samples';

/**
 * Mapped twice, once enabled and once disabled, so a variant added here gets both samples. The
 * values are also the React keys and have to be unique.
 */
const variants = ['contained', 'containedDestructive', 'outlined', 'text', 'textDestructive'];
/**
 * The order matters: Button takes the first three by `slice(0, 3)`, while IconButton takes all
 * four. A size inserted before 'large' would push 'large' out of the Button sample.
 */
const sizes = ['small', 'medium', 'large', 'xlarge'] as const;

export function Buttons() {
  // The enabled and disabled lists repeat the same keys without a clash, because keys have to be
  // unique only within one array. Test ids are not scoped like that, so the disabled icon buttons
  // add a suffix: 'text' becomes 'textDisabled'. The size samples use the size as their id, which
  // differs from all the colour names.
  return (
    <>
      <Sample name="Button" row>
        {variants.map((variant) => (
          <Button key={variant} variant={variant}>
            {say('save')}
          </Button>
        ))}
        {variants.map((variant) => (
          <Button key={variant} variant={variant} disabled>
            {say('save')}
          </Button>
        ))}
        <Button loading>{say('save')}</Button>
      </Sample>
      <Sample name="Button: sizes, icons, a long label">
        {sizes.slice(0, 3).map((size) => (
          <Button key={size} size={size} startIcon={<Icon color="#fff">play-arrow</Icon>}>
            {say('start')}
          </Button>
        ))}
        <Button variant="outlined" width="auto" endIcon={<Icon>chevron-right</Icon>}>
          {say('details')}
        </Button>
        <Button size="large">{say('long')}</Button>
      </Sample>
      <Sample name="SocialIcon">
        <SocialIcon title="Google" icon={<Logo source={googleLogoSmall} />} />
        <SocialIcon title="Apple" icon={<Logo source={appleLogoSmall} />} />
      </Sample>
      <Sample name="IconButton" row>
        {(['activity', 'registration', 'text', 'contained', 'outlined', 'avatar'] as const).map((color) => (
          <IconButton key={color} testID={color} color={color}>
            <Icon>watch-later</Icon>
          </IconButton>
        ))}
        {['text', 'contained', 'outlined'].map((color) => (
          <IconButton key={color} testID={`${color}Disabled`} color={color} disabled>
            <Icon>watch-later</Icon>
          </IconButton>
        ))}
        {sizes.map((size) => (
          <IconButton key={size} testID={size} color="contained" size={size}>
            <Icon>send</Icon>
          </IconButton>
        ))}
      </Sample>
      <Sample name="Fab" row>
        <Fab testID="fabRound" icon={<Icon>add</Icon>} />
        <Fab testID="fabPrimary" color="primary" icon={<Icon>add</Icon>} />
        <Fab
          testID="fabExtended"
          variant="extended"
          color="primary"
          icon={<Icon>add</Icon>}
          extendedText={say('messages')}
        />
        <Fab testID="fabDisabled" disabled icon={<Icon>add</Icon>} />
      </Sample>
      <Choices />
      <Labels />
    </>
  );
}

/**
 * Takes either form of image source in React Native: the number that `require` gives for a bundled
 * file, or an object with a `uri`. The size is fixed at 20 by 20 because React Native does not
 * derive the layout size from an image given by `uri`.
 */
function Logo({ source }: { source: number | { uri: string } }) {
  return <Image source={source} style={{ width: 20, height: 20 }} />;
}

function Choices() {
  // The selected segment of both ButtonGroups, the one with texts and the one with icons, so they
  // move together.
  const [index, setIndex] = useState(0);
  // Drives the first CheckBox and the two enabled switches. The second switch shows the opposite
  // value, so one of the two is on at any time.
  const [isOn, setOn] = useState(true);
  // The slider and the rating are controlled: a new value has to come back through the setter to
  // be shown.
  const [share, setShare] = useState(0.4);
  const [stars, setStars] = useState(3);
  // Builds an entry for ButtonGroup whose `element` is a function that returns the view, where the
  // other group passes plain strings.
  const segment = (icon: string, text: string) => ({
    element: () => (
      <View style={{ alignItems: 'center' }}>
        <Icon>{icon}</Icon>
        <Typography variant="body3">{text}</Typography>
      </View>
    ),
  });
  // The first switch hands its new value straight to `setOn`, but the second has to negate. With
  // `isOn` true the second is off; turning it on sets `isOn` to false, which turns the first off.
  // The other check boxes, the radios and the disabled switch get no handler and show a fixed
  // state.
  return (
    <>
      <Sample name="ButtonGroup">
        <ButtonGroup
          buttons={[say('activities'), say('registrations')]}
          selectedIndex={index}
          onPress={setIndex}
        />
        <ButtonGroup
          buttons={[segment('thumb-up', say('done')), segment('thumb-down', say('cancel'))]}
          selectedIndex={index}
          onPress={setIndex}
        />
      </Sample>
      <Sample name="CheckBox">
        <CheckBox checked={isOn} title={say('long')} onPress={() => setOn(!isOn)} />
        <CheckBox checked indeterminate title={say('activity')} />
        <CheckBox checked={false} size="small" title={say('activity')} />
      </Sample>
      <Sample name="Switch, Radio" row>
        <Switch testID="switch" value={isOn} onValueChange={setOn} />
        <Switch testID="switchOff" value={!isOn} onValueChange={() => setOn(!isOn)} />
        <Switch testID="switchDisabled" value disabled />
        <Radio checked />
        <Radio />
        <Radio checked disabled />
        <Radio checked size="small" />
        <Radio size="small" />
      </Sample>
      <Sample name="Slider, Rating">
        <Slider testID="slider" value={share} onValueChange={setShare} />
        <Rating value={stars} onChange={setStars} />
      </Sample>
    </>
  );
}

function Labels() {
  // Each colour is drawn twice as a Chip, in the default size with an icon and in the small size
  // without one. The list is kept by hand, so a new chip colour has to be added here.
  const colors = ['default', 'info', 'success', 'warning', 'error'];
  // The tag colours are the keys of `tagTheme.colors`, so a colour added to that theme appears
  // here without a change, once as an ordinary tag and once as a grade. The chip with `onDelete`
  // gets an empty handler and stays in place when its delete control is used.
  return (
    <>
      <Sample name="Chip" row>
        {colors.map((color) => (
          <Chip key={color} color={color} label={say('duration')} icon={<Icon>play-circle-outline</Icon>} />
        ))}
        {colors.map((color) => (
          <Chip key={color} color={color} size="small" label={say('done')} />
        ))}
        <Chip variant="outlined" label={say('done')} avatar={<Avatar title="AV" />} onClick={() => {}} />
        <Chip label={say('done')} onDelete={() => {}} />
        <Chip disabled label={say('done')} />
        <Chip color="info" label={say('long')} />
      </Sample>
      <Sample name="Tag" row style={{ backgroundColor: '#eee', padding: 8 }}>
        {Object.keys(tagTheme.colors).map((color) => (
          <Tag key={color} color={color} label={say('done')} />
        ))}
        {Object.keys(tagTheme.colors).map((color) => (
          <Tag key={color} color={color} type="grade" label="B" />
        ))}
        <Tag size="large" color="success" icon="local-shipping" label={say('done')} />
        <Tag size="small" color="info" icon="local-shipping" label={say('done')} />
      </Sample>
    </>
  );
}
