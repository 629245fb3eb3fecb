import { cleanup, fireEvent, screen } from '@testing-library/react';
import { InstructionReference, InstructionType, TrailerSelectEntry, TrailerSelection } from 'questionpath';
import { afterEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { resetStore } from '@/core/store/testing/resetStore';
import { trailerModule } from '@/vehiclelink/trailerModule';
import { TrailerSelectEntryView } from './TrailerSelectEntryView';

const onChange = vi.fn();
afterEach(() => {
  cleanup();
  onChange.mockReset();
  vi.restoreAllMocks();
});

function show(fields: Partial<TrailerSelectEntry>, lastAnswer?: TrailerSelection) {
  const question = Object.assign(new TrailerSelectEntry(1), fields);
  renderInApp(
    resetStore(),
    <TrailerSelectEntryView question={question} onChange={onChange} lastAnswer={lastAnswer} />,
  );
}
const onOther = new InstructionReference(InstructionType.LoadQuestionPath, 2, 0);

it('offers the trailers and a free choice, and goes on only with "Next"', async () => {
  vi.spyOn(trailerModule, 'getTrailerList').mockResolvedValue(['T-1', 'T-2']);
  show({ onOther });
  fireEvent.click(await screen.findByText('T-2'));
  fireEvent.click(screen.getByText('Other'));
  expect(onChange.mock.calls).toEqual([
    [new TrailerSelection('T-2', false, false)],
    [new TrailerSelection('Other', true, false)],
  ]);
});

it('gives an earlier answer again, also when its trailer is gone', () => {
  show({}, new TrailerSelection('T-9', false));
  expect(onChange.mock.calls).toEqual([[new TrailerSelection('T-9', false, false)]]);
  expect(screen.queryAllByTestId(/^searchableListItem/)).toEqual([]);
});
