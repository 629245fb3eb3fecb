import { type RenderResult, render } from '@testing-library/react';
import { TranslateContext } from 'component-kit/i18n/TranslateContext';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useLookup } from '@/core/startup/useLookup';
import type { AppStore } from '@/core/store/storeTypes';

/** Renders a part of a screen with the store, and with texts that contain their values. */
export function renderInApp(store: AppStore, part: ReactNode): RenderResult {
  return render(part, {
    wrapper: ({ children }) => (
      <Provider store={store}>
        <Texts>{children}</Texts>
      </Provider>
    ),
  });
}

function Texts({ children }: { children: ReactNode }) {
  return <TranslateContext value={useLookup()}>{children}</TranslateContext>;
}
