// The app's developer page uses this file, so everything that it imports must run on a phone.
import { strToU8, zlibSync } from 'fflate';
import { InstructionType } from 'questionpath';
import type { instructionSetXmlTags } from '@/instructionset/xml/instructionSetXmlTags';

/** An instruction set in the form in which it is sent: a zlib stream in base64. */
export const pack = (xml: string): string => Buffer.from(zlibSync(strToU8(xml))).toString('base64');

type Tag = (typeof instructionSetXmlTags)[keyof typeof instructionSetXmlTags];
type Value = string | number | boolean | Properties | readonly Value[] | undefined;
/** The content of an element, by the names of the elements in it. A list repeats its element. */
export type Properties = { readonly [Name in Tag]?: Value };

/** Refers to an entry, or to a sub-path. */
export interface Reference {
  Instruction: InstructionType;
  ID: number;
}

const languages = ['en', 'nl', 'de', 'pl'] as const;
type Text = string | undefined;
/** A text is left out of the languages in which it is undefined. */
export type Translations = readonly [english: Text, dutch: Text, german: Text, polish: Text];

/** Refers to a buffer of the question path. */
export const intBuffer = (Index: number) => ({ Index, Buffer: 'int' });
export const doubleBuffer = (Index: number) => ({ Index, Buffer: 'double' });
export const textBuffer = (Index: number) => ({ Index, Buffer: 'string' });

/** Writes an instruction set as the back office does. All ids follow from the order of the calls. */
export class InstructionSetWriter {
  private readonly texts: Translations[] = [];
  private readonly entries: string[] = [];
  private readonly paths: string[] = [];
  private readonly actions: string[] = [];
  private readonly docTypes = { active: [] as string[], inactive: [] as string[] };
  private pathCount = 0;

  constructor(
    private readonly version: number,
    /** The distance between two ids. */
    private readonly idStep = 1,
  ) {}

  text(...translations: Translations): number {
    const known = this.texts.findIndex((text) => text.every((one, index) => one === translations[index]));
    return this.idStep * (known >= 0 ? known + 1 : this.texts.push(translations));
  }

  entry(Instruction: InstructionType, TextID = 0, properties: Properties = {}): Reference {
    const ID = this.idStep * (this.entries.length + 1);
    this.entries.push(element('Entry', { Instruction, TextID, ...properties }, `ID="${ID}"`));
    return { Instruction, ID };
  }

  /** A sub-path for an option, a jump or a picked item. */
  path(...steps: Reference[]): Reference {
    const ID = this.nextPathId();
    this.addPath('QuestionPath', ID, steps);
    return { Instruction: InstructionType.LoadQuestionPath, ID };
  }

  /** The path of an action, and its landing page with the forms. */
  pathOfAction(steps: Reference[], landingPage?: Reference[]): number {
    const id = this.nextPathId();
    this.addPath('KrPlyxQuestionPath', id, steps);
    // The back office's version of the same path.
    this.addPath('QuestionPath', id, steps);
    if (landingPage) this.addPath('PlyxQuestionPath', id, landingPage);
    return id;
  }

  private nextPathId(): number {
    this.pathCount += 1;
    return this.idStep * (100 + this.pathCount);
  }

  private addPath(name: string, id: number, steps: readonly Reference[]): void {
    const references = steps.map((step) => element('Reference', { ...step })).join('');
    this.paths.push(`<${name} ID="${id}">${references}</${name}>`);
  }

  action(properties: Properties & { readonly ActionID: number; readonly TextID: number }): void {
    this.actions.push(element('Menu', properties));
  }

  docType(DocTypeUniqueId: number, TextID: number, isActive = true): void {
    this.docTypes[isActive ? 'active' : 'inactive'].push(element('DocType', { DocTypeUniqueId, TextID }));
  }

  toXml(): string {
    const info = { Version: this.version, Company: 'Van Dam Transport', Framework: '4.2.0.0' };
    const sections = [
      element('InstructionSetInfo', info),
      section(
        'Languages',
        languages.map((code, index) => this.textsIn(code, index)),
      ),
      section('Menus', this.actions),
      section('QuestionPaths', this.paths),
      section('Entries', this.entries),
      section('DocTypesAtWork', this.docTypes.active),
      section('InactiveDocTypesAtWork', this.docTypes.inactive),
    ];
    return `<?xml version="1.0" encoding="utf-8"?><IS>${sections.join('')}</IS>`;
  }

  private textsIn(code: string, index: number): string {
    const texts = this.texts.map(({ [index]: text }, place) =>
      text === undefined ? '' : `<Text ID="${this.idStep * (place + 1)}">${escapeXml(text)}</Text>`,
    );
    return `<Language Code="${code}">${texts.join('')}</Language>`;
  }
}

function section(name: string, elements: readonly string[]): string {
  return `<${name}>${elements.join('')}</${name}>`;
}

function element(name: string, value: Value, attribute = ''): string {
  if (value === undefined) return '';
  if (Array.isArray(value)) return value.map((each) => element(name, each)).join('');
  const content =
    typeof value === 'object'
      ? Object.entries(value)
          .map(([child, inner]) => element(child, inner as Value))
          .join('')
      : escapeXml(String(value));
  return `<${name}${attribute && ' '}${attribute}>${content}</${name}>`;
}

function escapeXml(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}
