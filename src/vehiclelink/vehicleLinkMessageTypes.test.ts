/*
 * Checks that an answer settles the driver's vehicle only with a success status and an object as
 * its body.
 */
import { expect, it } from 'vitest';
import { HttpResponse } from '@/core/bff/HttpResponse';
import { isAnswered } from './vehicleLinkMessageTypes';

// An empty object is enough with status 200, but the same status without a body is not.
it.each([
  ['the vehicle that he has', 200, { linkMethod: 'tacho' }, true],
  ['that another driver has taken his', 200, {}, true],
  ['the page of a guest network', 200, undefined, false],
  ['that there is no such driver', 404, undefined, false],
  ['that it has failed', 500, undefined, false],
  ['a link', 200, { assetId: 'a-1' }, true],
  ['that he cannot have the vehicle', 409, undefined, false],
  ['that it was asked too often', 429, undefined, false],
  ['that a link has failed', 503, undefined, false],
])('after "%s" the driver’s vehicle is known or asked for again', (_, code, body, isKnown) => {
  expect(isAnswered(new HttpResponse(code, body))).toBe(isKnown);
});
