/** Points that a thumb with a glove needs. */
const smallestTarget = 44;

/** The distance by which the touch area has to extend beyond a control of this size, on each side. */
export function touchMargin({ width = smallestTarget, height = smallestTarget }) {
  const horizontal = Math.max(0, (smallestTarget - width) / 2);
  const vertical = Math.max(0, (smallestTarget - height) / 2);
  return { left: horizontal, right: horizontal, top: vertical, bottom: vertical };
}
