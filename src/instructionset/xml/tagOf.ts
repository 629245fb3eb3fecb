import type { XmlElement } from '../../core/xml/XmlElement';
import { instructionSetXmlTags } from './instructionSetXmlTags';

type InstructionSetXmlTag = (typeof instructionSetXmlTags)[keyof typeof instructionSetXmlTags];

const tags = new Map<string, InstructionSetXmlTag>();
for (const tag of Object.values(instructionSetXmlTags)) tags.set(tag, tag).set(tag.toLowerCase(), tag);

/** The element's name in our own spelling, whatever capitals the document uses; nothing for an unknown name. */
export function tagOf({ nodeName }: XmlElement): InstructionSetXmlTag | undefined {
  return tags.get(nodeName) ?? tags.get(nodeName.toLowerCase());
}
