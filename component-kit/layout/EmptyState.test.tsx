/*
 * Checks in a rendered DOM how `EmptyState` draws its icon, spaces its title and orders its
 * buttons. Sizes and colours are read as computed styles, so the expected values depend on the
 * theme in use.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Icon } from '../icons/Icon';
import { EmptyState } from './EmptyState';

afterEach(cleanup);

it('draws its icon in a circle of its colour, and bears having none', () => {
  const { container, rerender } = render(
    <EmptyState color="info" icon={<Icon>message</Icon>} title="None" />,
  );
  const drawing = container.querySelector('svg');
  expect(drawing?.getAttribute('width')).toBe('56');
  // The colour arrives through the copied icon element: the `Icon` given here sets none itself.
  expect(drawing?.querySelector('path')?.getAttribute('fill')).toBe('#006285');
  expect(getComputedStyle(drawing?.parentElement as HTMLElement)).toMatchObject({
    width: '96px',
    backgroundColor: 'rgba(235, 248, 253, 1.00)',
  });

  // Without `color` the default applies and no icon is drawn, yet the title keeps its 24px margin,
  // because that follows from `icon` alone.
  rerender(<EmptyState icon={<Icon>message</Icon>} title="None" />);
  expect(container.querySelector('svg')).toBeNull();
  expect(getComputedStyle(screen.getByText('None')).marginTop).toBe('24px');
  // The reverse case: a colour without an icon leaves no margin above the title.
  rerender(<EmptyState color="error" title="None" />);
  expect(getComputedStyle(screen.getByText('None')).marginTop).toBe('0px');
});

// `getAllByRole` returns the buttons in document order, so the array also proves their order on
// the page.
it('has the alternative button before the main one', () => {
  const onAction = vi.fn();
  render(<EmptyState title="None" action="Reload" onAction={onAction} altAction="Back" />);
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['Back', 'Reload']);
  fireEvent.click(screen.getByText('Reload'));
  expect(onAction).toHaveBeenCalledTimes(1);
});
