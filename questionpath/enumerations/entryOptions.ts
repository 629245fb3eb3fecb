/** How a part of an info message is drawn. */
export enum FontStyleType {
  Regular = 1,
  Bold = 2,
  Underline = 3,
  BoldAndUnderline = 4,
}

/** How serious an info message is. */
export enum InfoMessageType {
  Info = 1,
  Warning = 2,
  Critical = 3,
}

/** The planning level an entry works on, and whether it names one item of it or the whole landing page. */
export enum LandingPageLinkType {
  None = -1,
  SingleItemPlace = 0,
  SingleItemJob = 1,
  SingleItemProduct = 2,
  LandingPagePlace = 4,
  LandingPageJob = 5,
  LandingPageProduct = 6,
}

/** How NFC tags are scanned. */
export enum NfcScanType {
  SingleScanVisible = 0,
  SingleScanHidden = 1,
  MultipleScans = 2,
}

/** How many of the offered items the driver must handle. */
export enum SelectMethodType {
  Optional = 0,
  MandatoryAll = 1,
  MandatoryAtLeastOne = 2,
}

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

/** When a text message of a question path goes out. */
export enum TextMessageSendType {
  Immediately = 1,
  UponFinishingQuestionPath = 2,
}

/** What the answer to a text question does to the coupled trailer. */
export enum TrailerCouplingType {
  None = 0,
  CoupleManually = 1,
  UncoupleManually = 2,
}

/** Where an info message is shown. */
export enum VisualizationType {
  Title = 1,
  Popup = 2,
  TitleAndPopup = 3,
}
