import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { PageIds } from '@/core/pages/PageIds';
import { press } from '@/core/screens/testing/press';
import { playDuties } from '@/core/testing/playDuties';
import { pressBackKey } from '@/platform/input/backKey.node';
import { setCurrentPosition } from '@/platform/location/currentPosition.node';
import { change, chat, dana, message, showConversation, textsOf } from '../testing/showChat';

const here = { latitude: 52, longitude: 5 };
const there = { latitude: 51.2, longitude: 4.4 };

async function tapPosition(position: typeof here | undefined) {
  const requestBestRoute = vi.fn(async () => {});
  playDuties({ requestBestRoute });
  setCurrentPosition(position);
  await showConversation([message(1, { message: 'BestRoute 51.2,4.4' })]);
  await press('textBubbleLink');
  return requestBestRoute;
}

test('the route from the driver to the position is asked for, drawn, and forgotten on closing', async () => {
  const request = await tapPosition(here);
  await press('modalAction');
  expect(request.mock.calls).toMatchObject([
    [{ source: { coordinate: [5, 52] }, destination: { coordinate: [4.4, 51.2] } }],
  ]);
  await change({ conversations: { searchRouteError: true } });
  await press('reloadRoute');
  expect(screen.getByText('Loading map')).toBeTruthy();

  await change({ conversations: { locations: [here, there] } });
  expect([screen.getByTestId('start'), screen.getByTestId('destination')]).toHaveLength(2);
  await act(async () => pressBackKey());
  expect(chat()).toMatchObject({ navigationCoordinates: null, locations: [] });
  expect(textsOf('headerTitle')).toEqual([dana.name]);
  expect(screen.queryByTestId('ModalPopupDialog')).toBeNull();
  expect(request).toHaveBeenCalledTimes(2);
});

test('without a position of the driver no route from some other place is shown', async () => {
  const request = await tapPosition(undefined);
  await press('modalAction');
  expect(screen.getByTestId('errorStateView')).toBeTruthy();
  expect(request).not.toHaveBeenCalled();
});

test('the question does not wait behind another tab', async () => {
  await tapPosition(here);
  await change({ mainNavigation: { visiblePageId: PageIds.ServiceTimes } });
  await change({ mainNavigation: { visiblePageId: PageIds.Conversations } });
  expect(screen.queryByTestId('ModalPopupDialog')).toBeNull();
});
