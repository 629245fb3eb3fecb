/*
 * Renders the chat bubble into a browser-like document and checks what the driver sees and which
 * callbacks a tap, a long press or a swipe reaches. The helpers supply a plain received text
 * message, and a test overrides just the props that it is about. Elements are found by test id or
 * by visible text, and sizes and colours are read as computed styles, so the expected values come
 * from the theme as it is finally drawn. Several tests render again within one test, because the
 * bubble keeps state between two renderings.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { MessageState } from './messageTypes';
import { TextBubbleV2, type TextBubbleV2Props } from './TextBubbleV2';

// The bubble imports this module dynamically, and the mock answers that import as well. A click on
// a plain button stands for the swipe, so no gesture has to be simulated.
vi.mock('./ReplySwipeRow', () => ({
  ReplySwipeRow: ({ onOpen, children }: { onOpen: () => void; children: ReactNode }) => (
    <>
      <button type="button" data-testid="swipe" onClick={onOpen} />
      {children}
    </>
  ),
}));

// Bubbles left in the document would make the queries for a single element find several. The clock
// is reset here rather than in the test that replaces it, so that a failing assertion cannot leave
// it frozen for the next test.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The given props come last and replace the defaults whole: a test that passes `content` with
 * images alone has no text "Dock 7".
 */
const bubble = (props: Partial<TextBubbleV2Props>) => (
  <TextBubbleV2 type="received" content={{ text: 'Dock 7' }} timeStamp="09:15" {...props} />
);
/**
 * Downloaded by default, and with a preview too. A test about downloading has to pass `downloaded:
 * false`.
 */
const picture = (props = {}) => ({ url: 'file:///photo.jpg', thumb: 'AAAA', downloaded: true, ...props });
const pictures = (count: number, props = {}) => ({
  images: Array.from({ length: count }, () => picture(props)),
});
/**
 * Gives null for a missing element, as the checks for absence need. `styleOf` throws when there is
 * none or more than one.
 */
const byId = (id: string) => screen.queryByTestId(id);
const styleOf = (id: string) => getComputedStyle(screen.getByTestId(id));

describe('text', () => {
  // The status READ is passed on purpose: the direction alone keeps the delivery status out of a
  // received bubble.
  it('shows a received message with its sender and time, and no delivery status', () => {
    render(bubble({ name: 'Ana', status: MessageState.READ, favorite: true }));
    for (const text of ['Ana', 'Dock 7', '09:15']) expect(screen.getByText(text)).toBeTruthy();
    expect(byId('textBubbleFavorite')).toBeTruthy();
    expect(byId('messageStatus')).toBeNull();
  });

  // The position counts as a link because it is the last word and contains a dot. It is shown as
  // "Open map", while the callback gets the map address and, as its third argument, the text as it
  // was written.
  it('reports a tap on a link with its target, its kind and the whole text, and does not open the bubble', () => {
    const onLinkPress = vi.fn();
    const onPress = vi.fn();
    const text = 'See https://depot.eu/7 or 51.2194,4.4025';
    render(bubble({ content: { text }, onLinkPress, onPress }));
    for (const link of screen.getAllByTestId('textBubbleLink')) fireEvent.click(link);
    expect(onLinkPress.mock.calls).toEqual([
      ['https://depot.eu/7', 'url', text],
      ['https://www.google.com/maps/search/?api=1&query=51.2194,4.4025', 'latlng', text],
    ]);
    expect(screen.getByText('Open map')).toBeTruthy();
    expect(onPress).not.toHaveBeenCalled();
  });

  it('marks what the search found, brighter in the message that the driver looks at', () => {
    const content = { text: 'Dock 7 www.dock.eu' };
    const { rerender } = render(bubble({ content, searchWord: 'DOCK' }));
    const background = (text: string) => getComputedStyle(screen.getByText(text)).backgroundColor;
    expect(background('Dock')).toBe('rgba(247, 242, 133, 1.00)');
    expect(background('dock')).toBe('rgba(255, 246, 29, 1.00)');
    expect(screen.getAllByTestId('textBubbleLink')).toHaveLength(3);
    rerender(bubble({ content, searchWord: 'DOCK', highlighted: true }));
    expect(background('Dock')).toBe('rgba(255, 246, 29, 1.00)');
  });

  // The first text is a link and widens the bubble, which a later text without links does not
  // undo. After the cleanup a new bubble decides afresh, and "Dock 7" leaves it narrow.
  it('keeps the width that its first text gave it', () => {
    const { rerender } = render(bubble({ content: { text: 'www.depot.eu' } }));
    rerender(bubble({ content: { text: 'Dock 7' } }));
    expect(styleOf('textBubble').width).toBe('100%');
    cleanup();
    render(bubble({}));
    expect(styleOf('textBubble').width).not.toBe('100%');
  });

  // The third case shows that `roleType` wins over `type`: a sent, active bubble takes the grey of
  // the driver and not the blue of the case before it.
  it.each([
    [{ type: 'send' }, 'rgba(235, 248, 253, 1.00)'],
    [{ type: 'send', active: true }, 'rgba(51, 188, 236, 1.00)'],
    [{ type: 'send', active: true, roleType: 'driver' }, 'rgba(245, 245, 245, 1.00)'],
    [{ roleType: 'dispatcher' }, 'rgba(255, 255, 255, 1.00)'],
  ] as const)('is drawn with %j on %s', (props, color) => {
    render(bubble(props));
    expect(styleOf('textBubble').backgroundColor).toBe(color);
  });
});

describe('a message that failed or was taken back', () => {
  // The failure row takes the place of the delivery status. Without `onRetry` the row stays, but
  // its text goes, since there is nothing to tap for.
  it('offers to send it again', () => {
    const onRetry = vi.fn();
    const { rerender } = render(bubble({ type: 'send', status: MessageState.FAILED, onRetry }));
    expect(byId('messageStatus')).toBeNull();
    fireEvent.click(screen.getByText('Sending failed. Tap to retry'));
    expect(onRetry).toHaveBeenCalledTimes(1);
    rerender(bubble({ type: 'send', status: MessageState.FAILED }));
    expect(byId('textBubbleErrorContainer')).toBeTruthy();
    expect(byId('textBubbleError')).toBeNull();
  });

  // The helper still passes the text "Dock 7", so its absence proves that the notice replaces the
  // content.
  it.each([
    ['send', 'You unsent this message.'],
    ['received', 'This message was unsent.'],
  ] as const)('tells of a deleted message (%s) and shows nothing of it', (type, notice) => {
    render(bubble({ type, deleted: true }));
    expect(screen.getByText(notice)).toBeTruthy();
    expect(screen.queryByText('Dock 7')).toBeNull();
  });
});

describe('pictures', () => {
  // Only a picture wider than high gets the landscape frame of 244 by 186. A square one and one of
  // unknown size get the upright frame, and a size in the picture's own style beats both.
  it.each([
    [{ width: 400, height: 300 }, '244px', '186px'],
    [{ width: 300, height: 300 }, '186px', '244px'],
    [{}, '186px', '244px'],
    [{ style: { width: 100, height: 50 } }, '100px', '50px'],
  ])('draws a single picture of %j in its size', (size, width, height) => {
    render(bubble({ content: { images: [picture(size)] } }));
    const image = screen.getByTestId('imageParentView').lastElementChild as HTMLElement;
    expect(getComputedStyle(image)).toMatchObject({ width, height });
  });

  // The picture and the button on it each ask for the download once, which makes two calls for two
  // clicks. While the progress is shown the button is gone, and only a downloaded picture passes
  // the tap on to `onPress`.
  it('downloads a picture before it opens it', () => {
    const onPress = vi.fn();
    const onDownload = vi.fn();
    const { rerender } = render(bubble({ content: pictures(1, { downloaded: false }), onPress, onDownload }));
    fireEvent.click(screen.getByTestId('imageParentView'));
    fireEvent.click(screen.getByTestId('iconBtn'));
    expect(onDownload).toHaveBeenCalledTimes(2);
    rerender(bubble({ content: pictures(1, { downloaded: false }), showProgress: true, progress: 40 }));
    expect(byId('imageProgressView')).toBeTruthy();
    expect(byId('iconBtn')).toBeNull();
    expect(onPress).not.toHaveBeenCalled();
    rerender(bubble({ content: pictures(1), onPress }));
    fireEvent.click(screen.getByTestId('imageParentView'));
    expect(onPress).toHaveBeenCalledTimes(1);
  });

  // The retry area keeps the size that the picture would have. The retry icon is recognised by its
  // `path` element.
  it('offers to fetch a received picture again that did not arrive', () => {
    const onRetry = vi.fn();
    render(bubble({ content: pictures(1), error: true, onRetry }));
    expect(styleOf('imageRetry')).toMatchObject({ width: '186px', height: '244px' });
    expect(screen.getByTestId('iconBtn').querySelector('path')).toBeTruthy();
    fireEvent.click(screen.getByTestId('iconBtn'));
    expect(onRetry).toHaveBeenCalledTimes(1);
  });

  // The number counts the pictures besides the first, including the one it is written on: 3
  // pictures give "+2" and 5 give "+4". Two pictures are both visible and need no number.
  it.each([
    [2, null],
    [3, '+2'],
    [5, '+4'],
  ])('shows two of %i pictures and the count %s', (count, text) => {
    render(bubble({ content: pictures(count), showDownloadIcon: true }));
    expect(screen.getAllByTestId('imageIndex')).toHaveLength(2);
    expect(screen.queryByText(/^\+/)?.textContent ?? null).toBe(text);
  });

  // The pictures here are marked as downloaded, yet the button is offered: for a group the flag
  // `showDownloadIcon` decides, not the state of its pictures.
  it('offers the download of several pictures until told that all are there', () => {
    const { rerender } = render(bubble({ content: pictures(2) }));
    expect(byId('iconBtn')).toBeTruthy();
    rerender(bubble({ content: pictures(2), showDownloadIcon: true }));
    expect(byId('iconBtn')).toBeNull();
  });

  // The extension is in capitals, so this also covers that case does not matter when a document is
  // told from a photo.
  it('shows a document by its name', () => {
    render(bubble({ content: { images: [picture({ fileName: 'CMR.PDF', isProtected: true })] } }));
    expect(screen.getByText('CMR.PDF')).toBeTruthy();
    expect(byId('protectedPdfPreview')).toBeTruthy();
  });
});

// Each target is held until 50 ms before its limit and then until 100 ms after it. The fake clock
// must be set before the press, or the press would start a real timer. A group has two tiles with
// the same id, of which the first is pressed.
it.each([
  ['textBubble', {}, 1500],
  ['imageParentView', { content: pictures(1) }, 1000],
  ['imageIndex', { content: pictures(2) }, 1500],
])('takes a press on %s for a long one in its time', (id, props, time) => {
  vi.useFakeTimers();
  const onLongPress = vi.fn();
  render(bubble({ ...props, onLongPress }));
  const [target] = screen.getAllByTestId(id);
  fireEvent.mouseDown(target!, { buttons: 1 });
  act(() => vi.advanceTimersByTime(time - 50));
  expect(onLongPress).not.toHaveBeenCalled();
  act(() => vi.advanceTimersByTime(150));
  expect(onLongPress).toHaveBeenCalledTimes(1);
});

// The swipe row is loaded lazily, so the button appears only after a wait. The callback gets the
// content with its `messageId`, not just the text, even though the bubble shows the deletion
// notice.
it('hands its whole content over when the driver swipes it, also after it was deleted', async () => {
  const onSwipeOpen = vi.fn();
  const content = { text: 'Dock 7', messageId: 'm1' };
  render(bubble({ content, isReplyEnabled: true, deleted: true, onSwipeOpen }));
  fireEvent.click(await screen.findByTestId('swipe'));
  expect(onSwipeOpen).toHaveBeenCalledExactlyOnceWith(content);
});
