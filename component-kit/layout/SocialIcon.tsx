import type { ReactNode } from 'react';
import { Button } from '../basics/Button';
import type { ElementNames } from '../utils/elementNames';

export interface SocialIconProps extends ElementNames {
  /** The logo of the service. */
  icon?: ReactNode;
  title?: string;
  onPress?: () => void;
}

/** The button that leads to another service. */
export function SocialIcon({ icon, title, ...buttonProps }: SocialIconProps) {
  return <Button variant="outlined" startIcon={icon} title={title} {...buttonProps} />;
}
