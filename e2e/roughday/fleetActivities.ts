/*
 * Lets a fleet driver start random activities, and checks that the office was told of the same
 * ones in the same order. The diary, kept in the closure, supplies both the current activity for
 * the next choice and the expected reports.
 */
import { expect } from '@playwright/test';
import { HistoryPage } from '../pages/HistoryPage';
import type { Errand } from './RoughDay';

const names = ['Loading', 'Unloading', 'Waiting'];

/** A driver of the fleet platform starts another activity than the current one. */
export function fleetActivityErrand(): Errand {
  const diary: string[] = [];
  return {
    reportedTo: /^\/v1\/assets\/[^/]+\/activities$/,

    async run(day) {
      const { page, dice } = day;
      // An empty diary counts as "Loading", so the first choice is "Unloading" or "Waiting".
      const name = dice.pick(names.filter((other) => other !== (diary.at(-1) ?? names[0])));
      const running = new HistoryPage(page).activities.first();
      const label = page.getByText(name, { exact: true });
      await day.take({
        from: running.filter({ hasNot: label }),
        async prepare() {
          await day.tap(page.getByTestId('AddActivityButtonView'));
          return page.getByLabel(`Activity ${name}`);
        },
        to: running.filter({ has: label }),
      });
      // Reached only after the step was accepted, so a repeated try adds no second entry.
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
