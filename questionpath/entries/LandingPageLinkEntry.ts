/*
 * Adds a landing page link type, `None` unless assigned, to the entries that extend it.
 */
import { LandingPageLinkType } from '../enumerations/entryOptions';
import { Entry } from './Entry';

export abstract class LandingPageLinkEntry extends Entry {
  landingPageLinkType: LandingPageLinkType = LandingPageLinkType.None;
}
