/**
 * Holds path data for icons under names that findDrawing looks up. The published set is searched
 * first, so an entry here with the same name as a published icon would not be drawn. Coordinates
 * must fit a square of 24 by 24, because findDrawing assumes that field for everything outside the
 * published set. Names should end in Regular or Filled, since the drawings test recognises icon
 * names in the code by that ending.
 */
interface KitDrawing {
  /** Paths that are drawn with a round pen, 1.5 wide. */
  lines?: string;
  /**
   * An outline that is filled with the icon's colour, without a pen. Each entry has either a shape
   * or lines: the web version of Drawing leaves out the lines as soon as there is a shape.
   * NavigationNortheastFilled is the one entry here that is filled.
   */
  shape?: string;
}

/** Our own drawings of 24 by 24, in the style of the published set, which does not have them. */
export const kitGlyphs: Readonly<Record<string, KitDrawing>> = {
  CheckMarkDoubleRegular: { lines: 'M1.75 13l4 4L15 7.75M10.5 16l1 1L21.75 7.75' },
  FleetRegular: {
    lines:
      'M4 9.75H2.75v-7h9v7H8M11.75 4.75h3l2.5 2.75v2.25h-1.5M8 9.75h4M6 8.25a1.5 1.5 0 1 0 0 3 1.5 1.5 0 0 0 0-3z' +
      'M13.9 8.25a1.5 1.5 0 1 0 0 3 1.5 1.5 0 0 0 0-3z' +
      'M9 19.75H7.25v-3l2.25-.75 1.75-2.75h5.5L19 16l2.25.75v3h-1.5M12.75 19.75h3.5M11 18.25a1.5 1.5 0 1 0 0 3 1.5 1.5 0 0 0 0-3z' +
      'M18 18.25a1.5 1.5 0 1 0 0 3 1.5 1.5 0 0 0 0-3z',
  },
  NavigationNorthRegular: { lines: 'M12 3.25l6.75 17-6.75-3.5-6.75 3.5z' },
  NavigationNortheastFilled: {
    shape:
      'M20.9 4.2l-6.3 16.2c-.3.8-1.4.7-1.6-.1l-1.9-7.4-7.4-1.9c-.8-.2-.9-1.3-.1-1.6l16.2-6.3c.7-.3 1.4.4 1.1 1.1z',
  },
  PlaceRegular: {
    lines:
      'M12 17.75c-3.6-3.1-5.25-5.7-5.25-8.25a5.25 5.25 0 1 1 10.5 0c0 2.55-1.65 5.15-5.25 8.25z' +
      'M12 7.5a2 2 0 1 0 0 4 2 2 0 0 0 0-4zM5.75 21.25h12.5',
  },
  SteeringWheelRegular: {
    lines:
      'M12 2.75a9.25 9.25 0 1 0 0 18.5 9.25 9.25 0 0 0 0-18.5zM12 10a2.25 2.25 0 1 0 0 4.5 2.25 2.25 0 0 0 0-4.5z' +
      'M3 10.75c2.5.25 4.5.5 6.9 1M21 10.75c-2.5.25-4.5.5-6.9 1M10.9 14.25L9.5 20.75M13.1 14.25l1.4 6.5',
  },
  TachographRegular: {
    lines:
      'M4.75 5.75h14.5a2 2 0 0 1 2 2v8.5a2 2 0 0 1-2 2H4.75a2 2 0 0 1-2-2v-8.5a2 2 0 0 1 2-2z' +
      'M6.25 9h7v3h-7zM16.75 9h1M16.75 12h1M6.25 15.25h11.5',
  },
  TachographRestingRegular: {
    lines:
      'M2.75 5.75v12.5M2.75 15.25h18.5M21.25 18.25V13a2.75 2.75 0 0 0-2.75-2.75H11v5' +
      'M7 9.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5z',
  },
  TrailerMegaRegular: {
    lines:
      'M11.5 17.25H1.75V5.75h20.5v11.5h-1M16.5 17.25h-.25M4.75 17.25v2.5' +
      'M13.9 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5zM18.9 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5z',
  },
  TruckArrowUpRegular: {
    lines:
      'M4.25 17.25h-2.5V5.75h13v11.5H8.25M14.75 9.25h3.5l4 4v4h-2M16.25 17.25h-1.5M8.25 14V8.75M5.75 11l2.5-2.5 2.5 2.5' +
      'M6.25 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5zM18.25 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5z',
  },
  TruckRegular: {
    lines:
      'M4.25 17.25h-2.5V5.75h13v11.5H8.25M14.75 9.25h3.5l4 4v4h-2M16.25 17.25h-1.5' +
      'M6.25 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5zM18.25 15.5a1.75 1.75 0 1 0 0 3.5 1.75 1.75 0 0 0 0-3.5z',
  },
};
