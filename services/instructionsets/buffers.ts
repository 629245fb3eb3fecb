import { doubleBuffer, intBuffer, textBuffer } from './InstructionSetWriter';

/** The values that the paths of a day share. */
export const buffers = {
  odometer: intBuffer(1),
  odometerAtEnd: intBuffer(2),
  distance: intBuffer(3),
  palletsLoaded: intBuffer(4),
  orderLength: intBuffer(5),
  restOfOrder: intBuffer(6),
  stampsToGo: intBuffer(7),
  jobCount: intBuffer(8),
  scanCount: intBuffer(9),
  customerLength: intBuffer(10),
  placeStatus: intBuffer(11),
  litres: doubleBuffer(1),
  pricePerLitre: doubleBuffer(2),
  amountPaid: doubleBuffer(3),
  driverName: textBuffer(1),
  distanceText: textBuffer(2),
  trailer: textBuffer(3),
  orderNumber: textBuffer(4),
  customerNumber: textBuffer(5),
  numberOfCustomer: textBuffer(6),
  fullOrder: textBuffer(7),
  lastCountry: textBuffer(8),
  countryBefore: textBuffer(9),
  placeName: textBuffer(10),
  scannedTags: textBuffer(11),
  amountText: textBuffer(12),
  /** Always empty. */
  nothing: textBuffer(13),
} as const;
