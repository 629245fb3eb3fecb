import { render } from '@testing-library/react';
import { OverlayHost } from 'component-kit/overlay/OverlayHost';
import { Provider } from 'react-redux';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { QuestionPathPage } from '../screens/QuestionPathPage';
import type { RunningApp } from './loadApp';

export function showWorkflowPage({ store }: RunningApp, navigation: PageNavigation): void {
  render(
    <Provider store={store}>
      <OverlayHost>
        <QuestionPathPage navigation={navigation} />
      </OverlayHost>
    </Provider>,
  );
}
