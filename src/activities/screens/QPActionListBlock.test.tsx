import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type Action, ActionType } from 'questionpath';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { configActions } from '@/core/configuration/state/configActions';
import { type PageId, PageIds } from '@/core/pages/PageIds';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { TextCache } from '@/core/textcache/TextCache';
import { QPActionListBlock } from './QPActionListBlock';

const action = (id: number, planningEntryCount: number, actionType = ActionType.Activity) =>
  ({ id, textId: id, planningEntryCount, actionType }) as Action;
const [plain, planned] = [action(1, 0), action(2, 1)];
const registration = action(3, 1, ActionType.Registration);

const onSelectAction = vi.fn();
beforeEach(() => {
  onSelectAction.mockReset();
  const texts = ['Loading', 'Unloading', 'Defect'].map((text, index) => ({ textId: index + 1, text }));
  TextCache.loadData(1, texts, []);
});
afterEach(cleanup);

function open(mileagePopup: RootState['config']['questionPath']['mileagePopup']) {
  store.dispatch(configActions.setPartialConfig({ questionPath: { mileagePopup } }));
  render(
    <Provider store={store}>
      <QPActionListBlock
        actions={[plain, planned, registration]}
        onSelectAction={onSelectAction}
        icon="notes"
        iconColor="activity"
      />
    </Provider>,
  );
}
const type = (text: string) =>
  fireEvent.change(screen.getByTestId('odoMeterEntry'), { target: { value: text } });
const field = () => (screen.getByTestId('odoMeterEntry') as HTMLInputElement).value;
const confirm = () => screen.getByTestId('confirmActionButton');

it.each([
  ['DontShowPopup', [false, false, false]],
  ['ShowPopupWithMileageQuestionWithPlanningOnly', [false, true, false]],
  ['ShowPopupWithMileageQuestionForEachActivity', [true, true, false]],
] as const)('the setting %s decides for which actions the mileage is asked', (option, expected) => {
  const asks = ['Loading', 'Unloading', 'Defect'].map((name) => {
    open(option);
    fireEvent.click(screen.getByText(name));
    const isAsked = Boolean(screen.queryByTestId('odoMeterEntry'));
    cleanup();
    return isAsked;
  });
  expect(asks).toEqual(expected);
  expect(onSelectAction).toHaveBeenCalledTimes(expected.filter((isAsked) => !isAsked).length);
});

describe('the mileage', () => {
  beforeEach(() => {
    open('ShowPopupWithMileageQuestionForEachActivity');
    fireEvent.click(screen.getByText('Loading'));
  });

  it('must be a whole number, and the driver is told so', () => {
    type('12');
    for (const refused of ['12a', '1.234', '-12']) {
      type(refused);
      expect(field()).toBe('12');
      expect(screen.getByText('Please enter a number')).toBeTruthy();
    }
    type('');
    expect(screen.queryByText('Please enter a number')).toBeNull();
    expect(confirm().getAttribute('aria-disabled')).toBe('true');
  });

  it('can be typed with the digits of an Arabic keyboard', () => {
    type('١٢٠٥');
    expect(field()).toBe('1205');
  });

  it('is hidden while another page is open, and kept until the driver comes back', () => {
    const { DriverActivitiesModule, Messaging } = PageIds;
    const turnTo = (page: 'Messaging' | 'DriverActivitiesModule', id: PageId) =>
      act(() => void store.dispatch(mainNavigationActions.changeCurrentPage(page, id, true)));
    type('12');
    turnTo('Messaging', Messaging);
    expect(screen.queryByTestId('odoMeterEntry')).toBeNull();
    turnTo('DriverActivitiesModule', DriverActivitiesModule);
    expect(field()).toBe('12');
  });

  it('is handed on with the action, and the dialog closes when that has started', async () => {
    let started = () => {};
    onSelectAction.mockReturnValue(new Promise<void>((resolve) => (started = resolve)));
    type('007');
    fireEvent.click(confirm());
    expect(onSelectAction).toHaveBeenCalledWith(plain, 7);
    expect(screen.queryByTestId('odoMeterEntry')).toBeTruthy();
    await act(async () => started());
    expect(screen.queryByTestId('odoMeterEntry')).toBeNull();
  });

  it.each([
    ['Cancel', () => fireEvent.click(screen.getByTestId('cancelActionButton'))],
    ['the close icon', () => fireEvent.click(screen.getByTestId('closeIcon'))],
    ['the back key', () => fireEvent.keyDown(document.body, { key: 'Escape' })],
  ])('is dropped by %s, and no action starts', (_, leave) => {
    type('12');
    leave();
    expect(screen.queryByTestId('odoMeterEntry')).toBeNull();
    fireEvent.click(screen.getByText('Loading'));
    expect(field()).toBe('');
    expect(onSelectAction).not.toHaveBeenCalled();
  });
});
