/*
 * Shows text fields, a search bar, selects and dropdown boxes. The fields get constant values and
 * no change handler, while each select goes through `Choice`, which keeps the chosen value in its
 * own state.
 */
import { useState } from 'react';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { Icons } from '../icons/Icons';
import { DropdownBox } from '../inputs/DropdownBox';
import { SearchBar } from '../inputs/SearchBar';
import { Select } from '../inputs/Select';
import { TextField } from '../inputs/TextField';
import { MenuItem } from '../layout/MenuItem';
import type { SelectProps } from '../types/SelectProps';
import { Sample } from './Sample';
import { say } from './samples';

export function Inputs() {
  // The selects sit in a `raised` sample, whose higher `zIndex` lets an open list cover the
  // dropdown boxes after it.
  return (
    <>
      <Sample name="TextField">
        <TextField label={say('code')} placeholder="ABC-123" />
        <TextField label={say('code')} value="ABC-124" error helperText={say('wrong')} />
        <TextField label={say('long')} type="password" value="secret" />
        <TextField
          testID="searchField"
          placeholder={say('search')}
          startAdornment={<Icon>search</Icon>}
          endAdornment={<Icon>close</Icon>}
        />
        <TextField label={say('messages')} multiline value={say('long')} />
        <TextField label={say('code')} disabled value="ABC-125" />
      </Sample>
      <Sample name="SearchBar">
        <SearchBar placeholder={say('search')} />
      </Sample>
      <Sample name="Select" raised>
        <Choice testID="selectPhone" />
        <Choice testID="selectTablet" device="tablet" />
        <Choice testID="selectError" error={say('wrong')} />
      </Sample>
      <Sample name="DropdownBox">
        <DropdownBox title={say('long')} icon={Icons.hide_tabbar} />
        <DropdownBox title={say('activity')} icon={Icons.hide_tabbar} colorMode="darkMode" />
      </Sample>
    </>
  );
}

/**
 * Wraps `Select` with the state it needs to be controlled. Each use has its own state, so a choice
 * in the phone variant leaves the tablet one alone.
 */
function Choice(props: SelectProps) {
  // Undefined until the first choice. What is stored is the displayed text, not the sample's name:
  // choosing the second item stores `say('schedule')`, which returns to `Select` as `value`.
  const [value, setValue] = useState<string>();
  // The props are spread first, so `value`, `placeHolder` and `onChange` from here win over the
  // caller's, while `testID`, `device` and `error` pass through.
  return (
    <Select
      {...props}
      value={value}
      placeHolder={say('activities')}
      onChange={({ target }) => setValue(target.value)}
    >
      {(['activity', 'schedule', 'messages', 'place'] as const).map((name) => (
        <MenuItem key={name} value={say(name)}>
          <Typography>{say(name)}</Typography>
        </MenuItem>
      ))}
    </Select>
  );
}
