/** Pages that replace one another at once and bring their own header. */
export const fullPageStackOptions = {
  headerMode: 'screen',
  headerShown: false,
  animation: 'none',
  // In a browser a page would otherwise grow with its list.
  cardStyle: { flex: 1 },
} as const;
