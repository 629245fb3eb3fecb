import { act, fireEvent, screen } from '@testing-library/react';

/** Presses what bears the test id, and lets everything settle that follows at once. */
export const press = (testId: string) => act(async () => void fireEvent.click(screen.getByTestId(testId)));

export const pressText = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
