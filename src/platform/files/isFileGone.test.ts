/*
 * Checks that 404 and 410 count as gone only where the message states the status, so a 404 in the
 * address of a failure with 500 does not.
 */
import { expect, it } from 'vitest';
import { isFileGone } from './isFileGone';

it.each([
  ['Caused by: Unable to download a file: response has status: 404', true],
  ['Unable to download a file: response has status 410 (at FileSystemDownload.swift:141)', true],
  ['https://depot.test/media/404.jpg answered 404', true],
  ['https://depot.test/media/404.jpg answered 500', false],
  ['Unable to resolve host "depot.test"', false],
])('%s: %s', (message, isGone) => expect(isFileGone(new Error(message))).toBe(isGone));
