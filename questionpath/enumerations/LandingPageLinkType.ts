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
