import type { ReactNode } from 'react';
import { Button } from '../basics/Button';
import type { ElementNames } from '../utils/elementNames';

export interface SocialIconProps extends ElementNames {
  /** The logo of the other service. */
  icon?: ReactNode;
  title?: string;
  onPress?: () => void;
}

/** A button for signing in with another service. */
export function SocialIcon({ icon, title, ...buttonProps }: SocialIconProps) {
  return <Button variant="outlined" startIcon={icon} title={title} {...buttonProps} />;
}
