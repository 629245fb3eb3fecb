import { Component, type ErrorInfo, type ReactNode } from 'react';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { hideSplash } from '@/platform/screen/splash';
import { LoadErrorState } from './LoadErrorState';
import { StateRescue } from './StateRescue';

/** A page that fails this soon after "Reload" would fail each time. */
const longestLoad = 5_000;

/**
 * Catches errors while its children are drawn, which would otherwise end the app. The driver can load the children
 * again.
 */
export class PageBoundary extends Component<{ children?: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };
  private reloadedAt = Number.NEGATIVE_INFINITY;
  private rescue = new StateRescue();

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    logger.error(LogFeatures.UI, 'PageBoundary | a page could not be drawn: ', String(error), componentStack);
    // When the first page of all has failed, the splash screen would stay for ever.
    hideSplash();
    if (Date.now() - this.reloadedAt < longestLoad && this.rescue.tryNext()) this.reload();
  }

  override componentWillUnmount(): void {
    this.rescue.end();
  }

  private reload = (): void => {
    this.reloadedAt = Date.now();
    this.setState({ hasFailed: false });
  };

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <LoadErrorState
        onReloadPress={() => {
          this.rescue = new StateRescue();
          this.reload();
        }}
      />
    );
  }
}
