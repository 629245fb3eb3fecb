/*
 * Tests the thumbnails and the full-screen preview through what they render and which callbacks
 * they call. The clock is fake because `useCalmDelete` ignores a tap that follows another too
 * soon, so tests that delete more than once move the time forward themselves. `PicturesPage`
 * stands for a caller that owns the list, as the components themselves only report an index.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { AttachedThumbnail, type AttachedThumbnailProps } from './AttachedThumbnail';
import { AttachmentPreview, type AttachmentPreviewProps } from './AttachmentPreview';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  // Unmounts while the fake clock is still in place, so that timers are cleared on the clock that
  // started them.
  cleanup();
  vi.useRealTimers();
});

const list = (count: number) =>
  Array.from({ length: count }, (_, id) => ({ id, attachment: `file:///${id}.jpg` }));

/** Three pictures in a grid. The second is shown full-screen. */
function PicturesPage({ onDelete }: { onDelete: (index: number) => void }) {
  const [pictures, setPictures] = useState(list(3));
  // Shared by the grid and the preview, as on a real page: records the index, then removes that
  // entry, which makes the later ones move up.
  const remove = (index: number) => {
    onDelete(index);
    setPictures(pictures.filter((_, other) => other !== index));
  };
  return (
    <>
      <AttachedThumbnail
        wrapThumbnails
        thumbnailList={pictures}
        badgeIcon={<Icon>close</Icon>}
        onDelete={remove}
      />
      <AttachmentPreview open clickIndex={1} list={pictures} onDelete={remove} onClose={() => {}} />
    </>
  );
}

describe('AttachedThumbnail', () => {
  const strip = (count: number, props: AttachedThumbnailProps = {}) => (
    <AttachedThumbnail label="Added" thumbnailList={list(count)} badgeIcon={<Icon>close</Icon>} {...props} />
  );

  // The row pads the number to two digits, the grid adds a noun. Documents in the grid end with a
  // blank after the bracket.
  it.each([
    [0, {}, 'Added (0)'],
    [3, {}, 'Added (03)'],
    [12, {}, 'Added (12)'],
    [1, { wrapThumbnails: true }, 'Added (1 picture)'],
    [2, { wrapThumbnails: true }, 'Added (2 pictures)'],
    [1, { wrapThumbnails: true, type: 'document' }, 'Added (1 page) '],
    [2, { wrapThumbnails: true, type: 'document' }, 'Added (2 pages) '],
  ] as const)('counts %i attachments with %j as "%s"', (count, props, title) => {
    render(strip(count, props));
    // Compares `textContent`, because the text query itself trims blanks and would miss the one at
    // the end.
    expect(screen.getByText(/^Added/).textContent).toBe(title);
  });

  it('offers another type for documents alone, and removal of all from two on', () => {
    const onAction = vi.fn();
    // A single entry of the default type, image, is too little for either link.
    const { rerender } = render(strip(1, { onAction }));
    expect(screen.queryByText('Change')).toBeNull();
    expect(screen.queryByText('Remove all')).toBeNull();
    rerender(strip(2, { onAction, type: 'document' }));
    fireEvent.click(screen.getByTestId('thumbnailChangeDocumentButton'));
    fireEvent.click(screen.getByTestId('thumbnailRemoveAllButton'));
    expect(onAction.mock.calls).toEqual([['change'], ['removeAll']]);
    rerender(strip(2, { type: 'document', showChange: false }));
    expect(screen.queryByText('Change')).toBeNull();
  });

  it('reports which picture was opened or deleted', () => {
    const onDelete = vi.fn();
    const handleAttachmentPress = vi.fn();
    render(strip(3, { onDelete, handleAttachmentPress }));
    fireEvent.click(screen.getAllByTestId('thumbnail')[1]!);
    // Uses another tile than the line before, so a mixed-up index would show. Opening a picture
    // does not start the wait for deletions.
    fireEvent.click(screen.getAllByTestId('thumbnailDeleteButton')[2]!);
    expect(handleAttachmentPress).toHaveBeenCalledExactlyOnceWith(1);
    expect(onDelete).toHaveBeenCalledExactlyOnceWith(2);
  });

  it('adds from the row, not from the grid', () => {
    const onIcon = vi.fn();
    const { rerender } = render(strip(1, { onIcon }));
    fireEvent.click(screen.getByTestId('thumbnailAddAttachmentButton'));
    expect(onIcon).toHaveBeenCalledTimes(1);
    rerender(strip(1, { onIcon, wrapThumbnails: true }));
    expect(screen.queryByTestId('thumbnailAddAttachmentButton')).toBeNull();
  });
});

describe('AttachmentPreview', () => {
  const viewer = (props: Partial<AttachmentPreviewProps>) => (
    <AttachmentPreview open clickIndex={0} list={list(5)} onClose={() => {}} {...props} />
  );
  const press = (id: string) => fireEvent.click(screen.getByTestId(id));
  // Reads the state from the attribute in the page, where a disabled button is marked for
  // assistive technology.
  const isDisabled = (id: string) => screen.getByTestId(id).getAttribute('aria-disabled') === 'true';

  it('starts at the tapped picture and stays inside the list', () => {
    const { rerender } = render(viewer({ clickIndex: 2 }));
    expect(screen.getByText('3 / 5')).toBeTruthy();
    // Two steps back lead from index 2 to 0, the lower end.
    press('navigateBeforeButton');
    press('navigateBeforeButton');
    expect(screen.getByText('1 / 5')).toBeTruthy();
    expect(isDisabled('navigateBeforeButton')).toBe(true);
    // A new `clickIndex` wins over the place reached with the arrows.
    rerender(viewer({ clickIndex: 4 }));
    expect(screen.getByText('5 / 5')).toBeTruthy();
    expect(isDisabled('navigateNextButton')).toBe(true);
    // -1 matches no entry, so the preview and its counter are gone.
    rerender(viewer({ clickIndex: -1 }));
    expect(screen.queryByText(/ \/ /)).toBeNull();
  });

  it('has the buttons, the title and the counter that it is asked for', () => {
    // One entry needs no arrows, and the delete and rotate buttons depend on their callbacks,
    // which are absent here.
    const { rerender } = render(viewer({ list: list(1), showCount: false }));
    expect(screen.getByText('Attachment')).toBeTruthy();
    for (const id of ['previewDeleteButton', 'previewRotateButton', 'navigateNextButton']) {
      expect(screen.queryByTestId(id)).toBeNull();
    }
    expect(screen.queryByText('1 / 1')).toBeNull();
    const onRotate = vi.fn();
    // The index passed to `onRotate` must be that of the picture now on screen, after the move
    // from 0 to 3.
    rerender(viewer({ clickIndex: 3, title: 'Signature preview', onRotate }));
    press('previewRotateButton');
    expect(onRotate).toHaveBeenCalledExactlyOnceWith(3);
    expect(screen.getByText('Signature preview')).toBeTruthy();
  });

  it('deletes one picture after the other until none is left', () => {
    const onDelete = vi.fn();
    render(<PicturesPage onDelete={onDelete} />);
    // Deletes index 1 of 3. The third picture moves into its place, so the position stays and the
    // counter reads "2 / 2".
    press('previewDeleteButton');
    expect(screen.getByText('2 / 2')).toBeTruthy();
    // Has to be longer than `doubleTapTime`, or the next press would count as part of the same
    // tap.
    vi.advanceTimersByTime(1000);
    // Now index 1 is the last one, so the preview steps back to index 0.
    press('previewDeleteButton');
    expect(screen.getByText('1 / 1')).toBeTruthy();
    vi.advanceTimersByTime(1000);
    press('previewDeleteButton');
    expect(screen.queryByTestId('previewDeleteButton')).toBeNull();
    // The indexes refer to the list at the time of each press, which is why 1 appears twice.
    expect(onDelete.mock.calls).toEqual([[1], [1], [0]]);
  });

  it.each(['previewDeleteButton', 'thumbnailDeleteButton'])('quick taps on %s delete one picture', (id) => {
    const onDelete = vi.fn();
    render(<PicturesPage onDelete={onDelete} />);
    // Taps at 0, 300 and 600 ms. An ignored tap starts the wait anew, so the third one is measured
    // from the second and not from the first.
    for (let taps = 0; taps < 3; taps++) {
      // Looked up again for each tap, since after the deletion another picture is in first place.
      fireEvent.click(screen.getAllByTestId(id)[0]!);
      vi.advanceTimersByTime(300);
    }
    expect(onDelete).toHaveBeenCalledTimes(1);
  });

  it('shows the last picture when the list became shorter than its place, and nothing of an empty one', () => {
    const { rerender } = render(viewer({ clickIndex: 4 }));
    // `clickIndex` stays at 4, so it is the shorter list alone that moves the position to 1.
    rerender(viewer({ clickIndex: 4, list: list(2) }));
    expect(screen.getByText('2 / 2')).toBeTruthy();
    rerender(viewer({ clickIndex: 4, list: [] }));
    expect(screen.queryByTestId('previewCloseButton')).toBeNull();
  });

  it('is closed by its button and by the back key', () => {
    const onClose = vi.fn();
    render(viewer({ onClose }));
    press('previewCloseButton');
    // On the web, the Escape key takes the part of the back key.
    fireEvent.keyDown(document.body, { key: 'Escape' });
    // `open` stays true in this test, so the preview is still there for the second way of closing.
    expect(onClose).toHaveBeenCalledTimes(2);
  });
});
