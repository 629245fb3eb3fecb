import { Component, type ErrorInfo, type ReactNode } from 'react';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { hideSplash } from '@/platform/screen/splash';
import { LoadErrorState } from './LoadErrorState';

/** An error while drawing would end the app. This keeps it to what is inside, which the driver can load again. */
export class PageBoundary extends Component<{ children?: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    logger.error(LogFeatures.UI, 'PageBoundary | a page could not be drawn: ', String(error), componentStack);
    // When the first page of all has failed, the splash screen would stay for ever.
    hideSplash();
  }

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    return <LoadErrorState onReloadPress={() => this.setState({ hasFailed: false })} />;
  }
}
