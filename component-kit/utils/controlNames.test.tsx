/*
 * Draws controls and looks them up by role and accessible name, much as a screen reader would find
 * them. The table covers single controls, with and without words of their own, and the last test
 * covers rows whose name comes from their children.
 */
import { cleanup, render, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
import { afterEach, expect, it } from 'vitest';
import { Button } from '../basics/Button';
import { IconButton } from '../basics/IconButton';
import { Link } from '../basics/Link';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { Badge } from '../indicators/Badge';
import { CheckBox } from '../inputs/CheckBox';
import { Switch } from '../inputs/Switch';
import { BottomNavigationAction } from '../layout/BottomNavigationAction';
import { MenuItem } from '../layout/MenuItem';
import { ListItem } from '../lists/ListItem';
import { ListItemCheckBox } from '../lists/ListItemCheckBox';

// Unmounts what a test drew, or else a later query could also find the controls of earlier cases.
afterEach(cleanup);

/**
 * Both names are the same text on purpose: `elementNames` drops a label that equals the
 * identifier, so the visible words win.
 */
const names = { testID: 'save', accessibilityLabel: 'save' };
const press = () => {};

// Each case holds the role, a function that draws the control, and the expected name.
it.each<[string, () => ReactElement, string]>([
  ['button', () => <Button {...names}>Keep it</Button>, 'Keep it'],
  ['button', () => <Button {...names} loading title="Keep it" />, 'Keep it'],
  ['button', () => <Link {...names}>Keep it</Link>, 'Keep it'],
  ['checkbox', () => <CheckBox {...names} checked title="Keep it" />, 'Keep it'],
  ['checkbox', () => <ListItemCheckBox checked onPress={press} />, 'listItemCheckBox'],
  ['switch', () => <Switch {...names} />, 'save'],
  ['button', () => <Badge {...names} badgeContent={3} onPress={press} />, '3'],
  [
    'tab',
    () => <BottomNavigationAction {...names} label="Messages" icon={<Icon>message</Icon>} />,
    'Messages',
  ],
  ['button', () => <IconButton testID="save" onPress={press} />, 'save'],
  ['button', () => <IconButton testID="save" accessibilityLabel="Keep it" onPress={press} />, 'Keep it'],
])('a %s is read out by its words, and only without any by its identifier', (role, draw, name) => {
  render(draw());
  // `getByRole` throws unless exactly one element matches, and a name given as text must match
  // whole.
  expect(screen.getByRole(role, { name })).toBeTruthy();
});

it('rows are read out by what stands in them', () => {
  render(
    <>
      <ListItem testID="row" onPress={press}>
        <Icon testID="rowIcon">message</Icon>
        <Typography testID="rowText">Antwerp</Typography>
      </ListItem>
      <MenuItem onPress={press}>
        <Typography>Brussels</Typography>
      </MenuItem>
    </>,
  );
  // The anchors demand the whole name, so a row that also read out its icon would not be counted.
  expect(screen.getAllByRole('button', { name: /^(Antwerp|Brussels)$/ })).toHaveLength(2);
});
