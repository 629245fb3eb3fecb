import { type RenderResult, render } from '@testing-library/react';
import { TranslateContext } from 'component-kit/i18n/TranslateContext';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { i18n } from '@/core/startup/i18n';
import type { AppStore } from '@/core/store/storeTypes';

/** Draws a part of a screen with what the app's root gives it: the state, and texts with their values filled in. */
export function renderInApp(store: AppStore, part: ReactNode): RenderResult {
  return render(part, {
    wrapper: ({ children }) => (
      <Provider store={store}>
        <TranslateContext value={(key, text, values) => i18n.t(key, text, values)}>
          {children}
        </TranslateContext>
      </Provider>
    ),
  });
}
