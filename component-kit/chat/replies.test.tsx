/*
 * Checks the quote of an earlier message, both inside a bubble and as the draft above a reply.
 * Each test starts from one complete quote and changes the fields it is about, then looks at the
 * icons and names shown and at the id that a tap reports.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { ReplyBubble } from './ReplyBubble';
import { ReplyTextBubble } from './ReplyTextBubble';

afterEach(cleanup);

/**
 * `replyId` is what a tap reports unless the component is given another id.
 */
const quote = { name: 'Ana', messageFrom: 'driver', text: 'Dock 7', replyId: 'r1' };

// The presence of the fields decides, not their content: `{}` draws nothing at all, while empty
// strings still draw the frame with an empty name.
it('draws no quote for a record without fields, and an empty one for a message that was not found', () => {
  const { container, rerender } = render(<ReplyBubble replyContent={{}} />);
  expect(container.childElementCount).toBe(0);
  rerender(<ReplyBubble replyContent={{ name: '', text: '' }} />);
  expect(screen.getByTestId('userNameId').textContent).toBe('');
});

it('marks the driver, not the dispatcher, with a steering wheel', () => {
  const { rerender } = render(<ReplyBubble replyContent={quote} />);
  expect(screen.getByTestId('driverIconId')).toBeTruthy();
  rerender(<ReplyBubble replyContent={{ ...quote, messageFrom: 'dispatcher' }} />);
  expect(screen.queryByTestId('driverIconId')).toBeNull();
});

// The position does not open a map here but counts as a tap on the quote. The reported id is "m1"
// from `replyToId`, which goes before the "r1" in the record. The text ends in "now", so the
// position is recognised in a quote without being the last word.
it('takes a tap on a position for one on the quote', () => {
  const onReplyItemPress = vi.fn();
  const replyContent = { ...quote, text: 'At 51.2194,4.4025 now' };
  render(<ReplyBubble replyContent={replyContent} replyToId="m1" onReplyItemPress={onReplyItemPress} />);
  fireEvent.click(screen.getByText('Open map'));
  expect(onReplyItemPress).toHaveBeenCalledExactlyOnceWith('m1');
});

// One file is named and the rest are counted: 3 files give "+2", a single one gives no number. The
// PDF icon belongs to the type "file" only.
it.each([
  ['image', 3, 'photo.jpg +2'],
  ['file', 1, 'photo.jpg'],
])('names a quoted %s and how many more there were', (messageType, numberOfFiles, name) => {
  render(<ReplyBubble replyContent={{ ...quote, messageType, numberOfFiles, fileName: 'photo.jpg' }} />);
  expect(screen.getByText(name)).toBeTruthy();
  expect(screen.queryByTestId('pdfIconId') === null).toBe(messageType === 'image');
});

// The same tap on the text is ignored in a draft and reports "r1" once the draft flag is gone, so
// the flag must take effect on a quote that is already drawn.
it('can be dropped as a draft, but tapped only when it is none', () => {
  const onReplyClose = vi.fn();
  const onReplyItemPress = vi.fn();
  const draft = (isReplyDraft: boolean) => (
    <ReplyTextBubble content={quote} {...{ isReplyDraft, onReplyClose, onReplyItemPress }} />
  );
  const { rerender } = render(draft(true));
  fireEvent.click(screen.getByText('Dock 7'));
  expect(onReplyItemPress).not.toHaveBeenCalled();
  fireEvent.click(screen.getByTestId('DismissCircleRegularIconBtnId'));
  expect(onReplyClose).toHaveBeenCalledTimes(1);
  rerender(draft(false));
  fireEvent.click(screen.getByText('Dock 7'));
  expect(onReplyItemPress).toHaveBeenCalledExactlyOnceWith('r1');
});
