import type { ReactNode } from 'react';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import { CustomAppBar, QPSearchbar } from './bars/CustomAppBar';

/** The margin around the question on screen. */
export const entryMargin = 16;

/** The least height of a question. In a low window, as beside a phone's keyboard, the app bar shrinks for it. */
export const lowestEntry = 44 + 2 * entryMargin;

export interface QuestionPathFrameProps {
  children?: ReactNode;
  title?: string;
  icon?: ReactNode;
  onClose?: () => void;
  /** An arrow takes the place of the icon. */
  onBack?: () => void;
  showAppBar?: boolean;
  showSearchBar?: boolean;
}

/** The page around a workflow and around the pages that open over it. */
export function QuestionPathFrame({
  children,
  showAppBar = true,
  showSearchBar = false,
  ...bar
}: QuestionPathFrameProps) {
  return (
    <SafeAreaContainer>
      {showAppBar && <CustomAppBar {...bar} showSearchBar={showSearchBar} />}
      {showSearchBar && <QPSearchbar onBack={bar.onBack} />}
      {children}
    </SafeAreaContainer>
  );
}
