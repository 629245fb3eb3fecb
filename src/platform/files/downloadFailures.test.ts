/*
 * Checks that both predicates take the status from the wording of a phone or of fetchDownload, and
 * not from a number elsewhere in the text.
 */
import { expect, it } from 'vitest';
import { isFileGone, isTokenRefused } from './downloadFailures';

it.each([
  ['Caused by: Unable to download a file: response has status: 404', true],
  ['Unable to download a file: response has status 410 (at FileSystemDownload.swift:141)', true],
  ['https://depot.test/media/404.jpg answered 404', true],
  ['https://depot.test/media/404.jpg answered 500', false],
  ['Caused by: Unable to download a file: response has status: 401', false, true],
  ['Unable to resolve host "depot.test"', false],
])('%s: %s', (message, isGone, isRefused = false) => {
  // A row without a third value expects isTokenRefused to be false.
  const error = new Error(message);
  expect([isFileGone(error), isTokenRefused(error)]).toEqual([isGone, isRefused]);
});
