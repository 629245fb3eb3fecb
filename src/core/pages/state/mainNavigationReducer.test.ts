import { describe, expect, it } from 'vitest';
import { PageIds } from '../PageIds';
import { PageNames } from '../PageNames';
import { mainNavigationActions as actions } from './mainNavigationActions';
import { initialState, type MainNavigationState, mainNavigationReducer } from './mainNavigationReducer';

const run = (...steps: Parameters<typeof mainNavigationReducer>[1][]): MainNavigationState =>
  steps.reduce(mainNavigationReducer, initialState);

describe('the main screens', () => {
  it('show a page and make it the active module only when it is one', () => {
    const page = run(actions.changeCurrentPage(PageNames.Messaging, PageIds.Messaging, false));
    expect(page).toMatchObject({ visiblePage: 'Messaging', visiblePageId: 13, activeModule: 5 });
    expect(run(actions.changeCurrentPage(PageNames.Messaging, PageIds.Messaging, true)).activeModule).toBe(
      13,
    );
  });

  it('hide the tab bar for the keyboard and when a page asks for it', () => {
    const isShown = (...steps: Parameters<typeof run>) => run(...steps).isTabBarVisible;
    expect(isShown(actions.toggleTabBarVisible())).toBe(false);
    expect(isShown(actions.toggleTabBarVisible(), actions.toggleTabBarVisible())).toBe(true);
    expect(isShown(actions.toggleTabBarVisible(false), actions.toggleTabBarVisible(false))).toBe(false);
    expect(isShown(actions.keyBoardVisible(true))).toBe(false);
    expect(isShown(actions.toggleTabBarVisible(false), actions.keyBoardVisible(false))).toBe(true);
  });

  it('begin at the activities again after a sign-out', () => {
    const nested = run(
      actions.changeCurrentPage(PageNames.SettingsTab, PageIds.Settings, true),
      actions.setIsNestedPage(true),
      actions.setHeaderBarOptions({ title: 'Profile' }),
      actions.setQPFromScreen(PageNames.PlanningPage),
    );
    expect(nested).toMatchObject({ isNestedPage: true, headerBarOptions: { title: 'Profile' } });
    expect(mainNavigationReducer(nested, { type: 'LOGOUT' })).toEqual(initialState);
  });
});
