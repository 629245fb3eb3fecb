import { expect, test, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { BaseReceiver } from './BaseReceiver';
import { HttpResponse, responseError } from './HttpResponse';

class TripReceiver extends BaseReceiver {
  successes: number[] = [];
  getMessageTypes = () => ['TRIP'];
  override parseSuccess(_type: string, { statusCode }: HttpResponse) {
    this.successes.push(statusCode);
  }
}

test('statuses from 200 to 299 are successes, all others are logged as errors', () => {
  const error = vi.spyOn(logger, 'error');
  const receiver = new TripReceiver('TripReceiver', 'SCHEDULE');
  for (const status of [199, 200, 204, 299, 300]) receiver.parseMessage('TRIP', new HttpResponse(status));
  expect(receiver.successes).toEqual([200, 204, 299]);
  expect(error.mock.calls.filter(([, text]) => String(text).includes('error received'))).toHaveLength(2);
});

test('a failing answer is logged with each of its errors', () => {
  const lines: string[] = [];
  const keep = (feature: string, ...parts: unknown[]) => void lines.push(`${feature} ${parts.join('')}`);
  vi.spyOn(logger, 'info').mockImplementation(keep);
  vi.spyOn(logger, 'error').mockImplementation(keep);
  const errors = [{ message: 'Too long', field: 'plate', type: 'length' }, { message: 'Unknown' }];
  const response = new HttpResponse(400, responseError('Not valid', errors));
  new TripReceiver('TripReceiver', 'SCHEDULE').parseMessage('TRIP', response, undefined);

  expect(lines).toEqual([
    expect.stringMatching(/^SCHEDULE TripReceiver \| parseError message of type: \| TRIP.*Not valid/),
    'SCHEDULE TripReceiver | parseError | Message with type TRIP | error received,status code: 400,message: Not valid,Extra info: ',
    'SCHEDULE TripReceiver | parseError | Error 1:field: plate | message: Too long | type: length',
    'SCHEDULE TripReceiver | parseError | Error 2:field: undefined | message: Unknown | type: undefined',
  ]);
});
