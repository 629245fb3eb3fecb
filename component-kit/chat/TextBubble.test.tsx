/*
 * Renders `TextBubble` in a DOM and checks what a reader sees and what the callbacks receive. Each
 * test starts from the same received message through `bubble` and overrides only the props it is
 * about. Two of them render again with fewer props to show that the tested part then disappears.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { TextBubble, type TextBubbleProps } from './TextBubble';

// Unmounts the bubble, so that the queries of the next test do not find its elements.
afterEach(cleanup);

/**
 * The overrides come last and replace whole props: a test that passes `content` loses the message
 * "Dock 7".
 */
const bubble = (props: Partial<TextBubbleProps>) => (
  <TextBubble type="received" content={{ message: 'Dock 7' }} timeStamp="09:15" {...props} />
);

it('opens addresses and starts the navigation to positions', () => {
  const onLink = vi.fn();
  const content = { message: 'See https://depot.eu/7 or 51.2194, 4.4025 before 12:00' };
  const { rerender } = render(bubble({ content, onLink, useNavigation: true }));
  fireEvent.click(screen.getByText('View link'));
  fireEvent.click(screen.getByText('Navigate'));
  expect(onLink.mock.calls).toEqual([
    ['https://depot.eu/7', 'url'],
    ['51.2194,4.4025', 'latlng'],
  ]);
  // Without `useNavigation` the position is no link, so it joins the text around it into one
  // piece.
  rerender(bubble({ content, onLink }));
  expect(screen.getByText('or 51.2194, 4.4025 before 12:00')).toBeTruthy();
});

it('marks what the search found, also in the words of a link', () => {
  // One hit is in the plain text, the other in the label "View link". The queries respect case, so
  // each finds one element.
  render(bubble({ content: { message: 'Link: https://depot.eu' }, searchWord: 'link', highlighted: true }));
  for (const hit of ['Link', 'link']) {
    expect(getComputedStyle(screen.getByText(hit)).backgroundColor).toBe('rgba(255, 246, 29, 1.00)');
  }
});

it.each([
  ['sent', 'Read', 'textBubbleRead'],
  ['sent', 'Delivered', 'textBubbleDelivered'],
] as const)('shows how far a %s message has come (%s)', (type, status, id) => {
  const { rerender } = render(bubble({ type, status }));
  expect(screen.getByTestId(id)).toBeTruthy();
  // Falls back to the type "received", which shows no status.
  rerender(bubble({ status }));
  expect(screen.queryByTestId(id)).toBeNull();
});

it('shows two attachments and how many more there are', () => {
  const onThumbnailPress = vi.fn();
  const attachmentURL = [0, 1, 2, 3].map((id) => ({
    id,
    attachment: { uri: `file:///${id}.jpg` },
    onThumbnailPress,
  }));
  render(bubble({ content: { documentType: 'CMR', attachmentType: 'document', attachmentURL } }));
  expect(screen.getByText('CMR')).toBeTruthy();
  // Four attachments minus the two that are shown.
  expect(screen.getByText('+2')).toBeTruthy();
  fireEvent.click(screen.getAllByTestId('textBubbleAttachment')[0]!);
  expect(onThumbnailPress).toHaveBeenCalledTimes(1);
});

it('reports a press on its action button', () => {
  const onAction = vi.fn();
  render(bubble({ onAction }));
  fireEvent.click(screen.getByTestId('textBubbleAction'));
  // The empty argument list matters: the test fails if the press event is passed on.
  expect(onAction).toHaveBeenCalledExactlyOnceWith();
});
