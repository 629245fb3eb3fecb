/** The values of the running app that can be copied into a buffer. */
export enum SystemParameterType {
  CurrentTimeInSecsSince2000Format = 1,
  StartTimeActivityInSecsSince2000Format = 2,
  CurrentTimeInYyymmddhhmmssFormat = 3,
  StartTimeActivityInYyyymmddhhmmssFormat = 4,
  DriverAnycode = 5,
  CoDriverAnycode = 6,
  DriverId = 7,
  CoDriverId = 8,
  DriverName = 9,
  CoDriverName = 10,
  DriverTachoCardId = 11,
  CoDriverTachoCardId = 12,
}
