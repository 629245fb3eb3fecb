interface KeyPress {
  nativeEvent: { key?: string };
  preventDefault?: () => void;
}

/** Browsers press check boxes and radio buttons with the space bar; the platform's pressable knows Enter alone. */
export function pressBySpace(onPress: (() => void) | undefined) {
  return (event: KeyPress) => {
    if (event.nativeEvent.key !== ' ') return;
    event.preventDefault?.();
    onPress?.();
  };
}
