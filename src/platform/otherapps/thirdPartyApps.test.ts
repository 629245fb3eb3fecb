import { expect, it, vi } from 'vitest';
import { startThirdPartyActivity } from './thirdPartyApps.ts';

const start = vi.hoisted(() => vi.fn());
vi.mock('expo', () => ({ requireOptionalNativeModule: () => ({ start }) }));

it.each([
  ['[{"name":"URI","value":"geo:52,5"}]', 'DRIVE', ['DRIVE', 'test.app', 'geo:52,5', '{}']],
  [
    '[{"name":"URI","value":"geo:52,5"},{"name":"axles","value":5}]',
    '',
    ['android.intent.action.VIEW', 'test.app', 'geo:52,5', '{"axles":5}'],
  ],
  ['{"trip":4,"cooled":true}', 'OPEN', ['OPEN', 'test.app', null, '{"trip":4,"cooled":true}']],
  [undefined, undefined, [null, 'test.app', null, '{}']],
])('Android starts the app of the package with %s and the action %s', async (extras, action, intent) => {
  await startThirdPartyActivity(extras, 'test.app', action);
  expect(start).toHaveBeenLastCalledWith(...intent);
});
