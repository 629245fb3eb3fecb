import { expect } from '@playwright/test';
import { HistoryPage } from '../pages/HistoryPage';
import type { Errand } from './RoughDay';

const names = ['Loading', 'Unloading', 'Waiting'];

/** A driver of the fleet platform starts another activity than the one that runs. */
export function fleetActivityErrand(): Errand {
  const diary: string[] = [];
  return {
    reportedTo: /^\/v1\/assets\/[^/]+\/activities$/,

    async run(day) {
      const { page, dice } = day;
      const name = dice.pick(names.filter((other) => other !== diary.at(-1)));
      const running = new HistoryPage(page).activities.first();
      await day.take({
        from: running,
        async prepare() {
          await day.tap(page.getByTestId('AddActivityButtonView'));
          return page.getByLabel(`Activity ${name}`);
        },
        to: running.filter({ hasText: 'Now' }).getByText(name, { exact: true }),
      });
      diary.push(name);
    },

    judge(reports) {
      const started = reports.map(
        ({ body }) => (body as { activityDefinitionName: string }).activityDefinitionName,
      );
      expect(started).toEqual(diary.map((name) => name.toUpperCase()));
    },
  };
}
