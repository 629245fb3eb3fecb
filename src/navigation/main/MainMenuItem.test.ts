import { expect, it } from 'vitest';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { providePages } from '@/core/pages/pageRegistry';
import { menuItem } from './MainMenuItem';

const SchedulePage = () => null;

it('looks the page of a menu item up when it is shown, and saves the item without it', () => {
  const item = menuItem({
    id: PageIds.Schedule,
    label: PageNames.ScheduleTab,
    icon: 'note',
    iconType: 'material-outlined',
  });
  expect(() => item.component).toThrow('There is no page ScheduleTab');
  providePages({ [PageNames.ScheduleTab]: () => SchedulePage });
  expect(item.component).toBe(SchedulePage);
  expect(JSON.parse(JSON.stringify(item))).toEqual({
    id: 44,
    label: 'ScheduleTab',
    icon: 'note',
    iconType: 'material-outlined',
  });
});
