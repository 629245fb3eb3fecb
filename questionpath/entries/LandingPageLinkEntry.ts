import { LandingPageLinkType } from '../enumerations/LandingPageLinkType';
import { Entry } from './Entry';

export abstract class LandingPageLinkEntry extends Entry {
  landingPageLinkType: LandingPageLinkType = LandingPageLinkType.None;
}
