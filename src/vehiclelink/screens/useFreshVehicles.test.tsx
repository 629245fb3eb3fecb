import { act, cleanup } from '@testing-library/react';
import { useEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderPage } from '@/core/screens/testing/renderPage';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';
import { type ShownSearch, useFreshVehicles } from './useFreshVehicles';

vi.mock('../vehicleLinkStateSender', () => ({ vehicleLinkStateSender: vi.fn() }));
const send = vi.mocked(vehicleLinkStateSender);

beforeEach(() => {
  vi.useFakeTimers();
  send.mockReset().mockResolvedValue(undefined);
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const rows = [{ assetId: 'a-1', index: 0 }];
const held = { assetId: 'a-7' };
const heldInSearch = { assetId: 'a-8' };

/** Stands in for the list, with one row on screen. */
function List({ search, isDragged = false }: { search: ShownSearch; isDragged?: boolean }) {
  const { setVisibleRows, refreshSoon } = useFreshVehicles(search);
  useEffect(() => {
    setVisibleRows(rows);
    if (isDragged) refreshSoon();
  });
  return null;
}

const show = (search: Partial<ShownSearch>, isConnected = true, isDragged = false) =>
  renderPage(
    <List search={{ typedText: '', searchText: '', hasMatches: false, ...search }} isDragged={isDragged} />,
    { type: 'SET_CONNECTION_STATE', isConnected },
    { type: 'SET_TACHO_LINKED_VEHICLES', payload: [held] },
    { type: 'SET_SEARCHED_TACHO_VEHICLES', payload: [heldInSearch] },
  );
const wait = (milliseconds: number) =>
  act(async () => void (await vi.advanceTimersByTimeAsync(milliseconds)));

it('asks for the vehicles on screen again and again', async () => {
  show({});
  await wait(5000);
  await wait(999);
  expect(send).not.toHaveBeenCalled();
  await wait(1);
  expect(send).toHaveBeenCalledWith('GET_ASSETS_BY_IDS', { assetIds: rows, tachoAssetIds: [held] });
  await wait(4000);
  await wait(1000);
  expect(send).toHaveBeenCalledTimes(2);
});

it('asks sooner after a search or when the driver has moved the list', async () => {
  show({ typedText: 'a', searchText: 'a', hasMatches: true });
  await wait(5000);
  await wait(300);
  expect(send).toHaveBeenCalledWith('GET_ASSETS_BY_IDS', { assetIds: rows, tachoAssetIds: [heldInSearch] });
  cleanup();
  send.mockClear();
  show({}, true, true);
  await wait(1000);
  expect(send).toHaveBeenCalledTimes(1);
});

it.each([
  ['while the driver types', { typedText: 'a' }, true],
  ['when a search found nothing', { typedText: 'a', searchText: 'a' }, true],
  ['without network', {}, false],
])('does not ask %s', async (_case, search, isConnected) => {
  show(search, isConnected, true);
  await wait(10_000);
  await wait(10_000);
  expect(send).not.toHaveBeenCalled();
});
