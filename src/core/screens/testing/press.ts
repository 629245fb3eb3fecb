import { act, fireEvent, screen } from '@testing-library/react';

/** Presses the element with this test id, and waits for the immediate effects. */
export const press = (testId: string) => act(async () => void fireEvent.click(screen.getByTestId(testId)));

export const pressText = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
