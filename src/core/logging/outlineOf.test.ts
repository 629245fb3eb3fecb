import { expect, it } from 'vitest';
import { outlineOf } from './outlineOf';

it.each([
  ['an answer', { action: { id: 7 }, entryId: 12, value: 'Ms Jansen' }, '{"action":{"id":7},"entryId":12}'],
  [
    'planned work',
    [{ PlanningId: 50, Status: 2, Name: 'Jansen', Jobs: [{ Comment: 'Ring twice' }] }],
    '[{"PlanningId":50,"Status":2}]',
  ],
  [
    'a change of several records',
    { updateType: 'comments', legIds: ['a', 'b'] },
    '{"updateType":"comments","legIds":["a","b"]}',
  ],
  ['a body', '{"msg_id":"m-1","text":"{\\"id\\":1}"}', '{"msg_id":"m-1"}'],
  ['an id', 4711, '4711'],
  ['members that only sound like an id', { paid: 'Ann', isValid: 'Ann', barcode: 'Ann' }, ''],
  ['a text', 'Ms Jansen', ''],
  ['nothing', undefined, ''],
])('shows of %s only what identifies it', (_what, record, text) => {
  expect(outlineOf(record)).toBe(text);
});
