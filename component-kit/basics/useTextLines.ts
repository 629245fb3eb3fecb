import type { TypographyProps } from '../types/TypographyProps';

type LayoutProps = Pick<TypographyProps, 'onTextLayout' | 'onLayout'>;

/** What a text needs to report its laid-out lines: on phones the platform does it. */
export function useTextLines(props: LayoutProps): LayoutProps {
  return props;
}
