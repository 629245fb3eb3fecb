import { expect, it } from 'vitest';
import { menuItem } from '../../navigation/MainMenuItem';
import { PageIds } from './PageIds';
import { PageNames } from './PageNames';
import { providePages } from './pageRegistry';

const SchedulePage = () => null;

it('gives a menu item its page once the app has it', () => {
  const item = menuItem({
    id: PageIds.Schedule,
    label: PageNames.ScheduleTab,
    icon: 'note',
    iconType: 'material-outlined',
  });
  expect(item.component).toBeUndefined();
  providePages({ [PageNames.ScheduleTab]: () => SchedulePage });
  expect(item.component).toBe(SchedulePage);
  expect(JSON.parse(JSON.stringify(item))).toEqual({
    id: 44,
    label: 'ScheduleTab',
    icon: 'note',
    iconType: 'material-outlined',
  });
});
