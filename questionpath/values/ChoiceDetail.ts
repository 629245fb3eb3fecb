/*
 * An option that adds nothing to its base class.
 */
import { ChoiceDetailBase } from './ChoiceDetailBase';

export class ChoiceDetail extends ChoiceDetailBase {}
