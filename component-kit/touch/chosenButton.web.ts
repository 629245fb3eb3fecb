/** In a browser only tabs and options can be "selected". */
export const chosenButton = (isChosen = false) => ({ 'aria-current': isChosen || undefined });
