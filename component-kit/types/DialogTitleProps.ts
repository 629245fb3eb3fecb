import type { ReactNode } from 'react';
import type { AppBarProps } from './AppBarProps';

/** Everything else goes to the bar. */
export interface DialogTitleProps extends AppBarProps {
  title: string;
  onClose?: () => void;
  leftIcon?: boolean;
  closeButtonTestId?: string;
  rightIcon?: ReactNode;
}
