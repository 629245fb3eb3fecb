import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import type { DeviceType } from '@/core/constants/appConstants';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { steps } from '@/core/store/saving/steps';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import type { RunningApp } from '../loadApp';
import { showWorkflowPage } from '../showWorkflowPage';
import { controls } from './questionControls';

/** What a driver does at the workflow's page. Each touch waits until the page has come to rest after it. */
export class WorkflowHands {
  private shownPage = '';

  constructor(
    readonly app: RunningApp,
    readonly device: DeviceType,
  ) {
    app.setSlices({ device: { deviceType: device }, driveState: { state: 'Standstill' } });
  }

  get isGone(): boolean {
    return this.shownPage !== 'QuestionPath';
  }

  /** A phone has it in place of the question. */
  get isAtOverview(): boolean {
    return this.device === 'phone' && screen.queryByTestId('overviewList') !== null;
  }

  /** Which answers the overview shows, by their places in the path. */
  get rows(): number[] {
    return screen.queryAllByTestId(/^overviewRow_/).map((row) => Number(row.dataset.testid?.split('_')[1]));
  }

  get canGoOn(): boolean {
    return screen.queryByTestId('confirmActionButton')?.getAttribute('aria-disabled') === null;
  }

  /** The questions at the start and the end of a shift cannot be left. */
  get canLeave(): boolean {
    return screen.queryByTestId('leftModalButton') !== null;
  }

  async openPage(): Promise<void> {
    this.shownPage = 'QuestionPath';
    showWorkflowPage(this.app, {
      isFocused: () => !this.isGone,
      navigate: (name: string) => {
        this.shownPage = name;
      },
      addListener: () => () => undefined,
    } as unknown as PageNavigation);
    await this.rest();
  }

  closePage(): void {
    cleanup();
  }

  async until(condition: () => boolean): Promise<void> {
    for (let tries = 0; !condition(); tries++) {
      if (tries === 20_000) throw new Error(`Never true: ${condition}\n${document.body.textContent}`);
      await act(() => new Promise((resolve) => setImmediate(resolve)));
    }
  }

  /** Nothing is under way any more, and the page shows what the path has come to. */
  async rest(): Promise<void> {
    let quietRounds = 0;
    await this.until(() => {
      const { processing, isEntryLoading, owedActionId } = this.app.state();
      const isBusy = steps.isOpen || processing || isEntryLoading || owedActionId !== undefined;
      const isShown = this.isGone || this.isAtOverview || this.isQuestionShown();
      quietRounds = !isBusy && isShown ? quietRounds + 1 : 0;
      return quietRounds > 2;
    });
  }

  private isQuestionShown(): boolean {
    const state = this.app.state();
    const { currentQuestion } = state[getActionTypeName(state.qpDetails.actionType)];
    const control = currentQuestion && controls[currentQuestion.instructionType];
    // The office can have withdrawn whatever there was to pick.
    const isEmpty = screen.queryByText('Nothing to choose from') !== null;
    return isEmpty || screen.queryAllByTestId(control ?? 'confirmActionButton').length > 0;
  }

  async tap(testId: string | RegExp, position = 0): Promise<void> {
    const element = screen.getAllByTestId(testId).at(position);
    await act(async () => void fireEvent.click(element!));
  }

  async type(testId: string, text: string): Promise<void> {
    const field = screen.getByTestId(testId);
    await act(async () => field.focus());
    await act(async () => void fireEvent.change(field, { target: { value: text } }));
  }

  /** "Next", "Continue" or "Confirm". */
  async goOn(): Promise<void> {
    await this.tap('confirmActionButton');
    await this.rest();
  }

  async openOverview(): Promise<void> {
    await this.tap('overviewActionButton');
    await this.until(() => this.isAtOverview);
    await this.rest();
  }

  async tapRow(place: number): Promise<void> {
    await this.tap(`overviewRow_${place}`);
    await this.until(() => !this.isAtOverview);
    await this.rest();
  }

  async leave(how: 'Save progress' | 'Discard'): Promise<void> {
    await this.tap('leftModalButton');
    await act(async () => void fireEvent.click(screen.getByText(how)));
    await this.endPage();
  }

  async driveOff(): Promise<void> {
    await act(async () => this.app.setSlices({ driveState: { state: 'Driving' } }));
    await this.endPage();
    this.app.setSlices({ driveState: { state: 'Standstill' } });
  }

  private async endPage(): Promise<void> {
    await this.until(() => this.isGone);
    await this.rest();
    this.closePage();
  }
}
