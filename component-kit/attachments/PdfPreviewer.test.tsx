/*
 * Renders the document tile and the notice for protected documents, and checks height, texts and
 * the tap handler. The test of a long name depends on the web `FileName`, which splits such a name
 * into two elements.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { PdfPreviewer } from './PdfPreviewer';
import { ProtectedPdfPreview } from './ProtectedPdfPreview';

afterEach(cleanup);

// The protected tile is taller, and it alone shows the notice.
it.each([
  [false, '160px', false],
  [true, '184px', true],
])('draws a tile for a document (protected: %s)', (isProtected, height, hasLock) => {
  render(<PdfPreviewer fileName="CMR.pdf" isProtected={isProtected} />);
  expect(getComputedStyle(screen.getByTestId('pdfPreviewer')).height).toBe(height);
  expect(screen.queryByText('Password protected') !== null).toBe(hasLock);
  expect(screen.getByText('CMR.pdf')).toBeTruthy();
});

it('keeps the ending of a long name', () => {
  const name = 'Delivery note of the second stop.pdf';
  render(<PdfPreviewer fileName={name} />);
  const shown = screen.getByTestId('pdfFileNameId');
  // Both halves together must give the full name, with no character lost or doubled.
  expect(shown.textContent).toBe(name);
  // The last ten characters are expected: " stop.pdf" has nine, and the padding puts the "d" of
  // "second" before it.
  expect(shown.lastElementChild?.textContent).toBe(' stop.pdf'.padStart(10, 'd'));
});

it('has no row for a name that is missing', () => {
  render(<PdfPreviewer />);
  expect(screen.queryByTestId('fileNameContainerId')).toBeNull();
});

it('offers to open a protected document in place of the notice', () => {
  const open = vi.fn();
  render(<ProtectedPdfPreview onClickHandler={open} />);
  expect(screen.queryByTestId('protectedPreviewInfo')).toBeNull();
  fireEvent.click(screen.getByText('Click to preview'));
  expect(open).toHaveBeenCalledTimes(1);
});
