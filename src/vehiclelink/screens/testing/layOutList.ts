import { act, screen } from '@testing-library/react';

/** Elements have no size in a test. Gives the list a height of 400 points, and its content `contentHeight`. */
export async function layOutList(testId: string, contentHeight: number): Promise<void> {
  const list = screen.getByTestId(testId);
  const tell = (element: Element | null, height: number) => {
    const node = element as unknown as { __reactLayoutHandler?: (event: unknown) => void };
    node.__reactLayoutHandler?.({ nativeEvent: { layout: { x: 0, y: 0, width: 300, height } } });
  };
  await act(async () => {
    tell(list, 400);
    tell(list.firstElementChild, contentHeight);
  });
}
