import { expect, it } from 'vitest';
import { HttpResponse } from '@/core/bff/HttpResponse';
import { isAnswered, vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';

const { linkQilVehicle: link, getDriverStatus: status } = vehicleLinkMessageTypes;

it.each([
  ['the vehicle that he has', status, 200, { linkMethod: 'tacho' }, true],
  ['that another driver has taken his', status, 200, {}, true],
  ['the page of a guest network', status, 200, undefined, false],
  ['that there is no such driver', status, 404, undefined, false],
  ['that it has failed', status, 500, undefined, false],
  ['a link', link, 200, { assetId: 'a-1' }, true],
  ['that another driver has the vehicle', link, 409, undefined, true],
  ['that it was asked too often', link, 429, undefined, false],
  ['that a link has failed', link, 503, undefined, false],
])('after "%s" the driver’s vehicle is known or asked for again', (_, messageType, code, body, isKnown) => {
  expect(isAnswered(messageType, new HttpResponse(code, body))).toBe(isKnown);
});
