import { NavigationContext } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react';
import { OverlayHost } from 'component-kit/overlay/OverlayHost';
import { Provider } from 'react-redux';
import { expect, vi } from 'vitest';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { QuestionPathPage } from '../screens/QuestionPathPage';
import type { RunningApp } from './loadApp';

export function showWorkflowPage({ store }: RunningApp, navigation: PageNavigation) {
  return render(
    <Provider store={store}>
      <OverlayHost>
        <NavigationContext value={navigation}>
          <QuestionPathPage navigation={navigation} />
        </NavigationContext>
      </OverlayHost>
    </Provider>,
  );
}

/** Works through a planned place until the question is asked, and shows the workflow's page. */
export async function showPlannedQuestion(
  app: RunningApp,
  question: string,
  navigation: PageNavigation,
): Promise<void> {
  const place = new app.PlanningContextProxy(50, app.PlanningLevelType.Place);
  const action = (await app.db.getAllActions()).find(
    ({ englishName }) => englishName === 'Loading at the customer',
  )!;
  const { dispatch } = app.store;
  await act(() => dispatch(app.actions.start(action, place)));
  while (app.questionText() !== question) {
    expect(app.questionText()).toBeDefined();
    const index = app.state().activities.feedbacks.length + 1;
    expect(index, `the way to "${question}"`).toBeLessThan(100);
    const isChoice = app.state().activities.currentQuestion instanceof app.Choice;
    const skip = isChoice ? new app.SelectedChoice(0, false) : new app.EmptyData(false);
    await act(() => dispatch(app.actions.answerQuestion(app.ActionType.Activity, skip, index, [])));
  }
  showWorkflowPage(app, navigation);
  await vi.waitFor(() => expect(screen.getAllByText(question).length).toBeGreaterThan(0));
}
