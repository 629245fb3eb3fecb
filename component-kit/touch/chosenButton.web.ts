/** In a browser, only tabs and options can have `aria-selected`. */
export const chosenButton = (isChosen = false) => ({ 'aria-current': isChosen || undefined });
