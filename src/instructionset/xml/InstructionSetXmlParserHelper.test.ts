/*
 * Checks the shared XML readers against small documents written inline: names, single values,
 * references to instructions and buffers, and the parts of messages. Each case parses a fragment
 * with parseXml and compares the result with the object expected. The tables put missing, empty
 * and oddly written input beside the normal form, so they also record the fallback values.
 */
import { BufferReference, BufferType, InstructionReference, MessagePart, TextPart } from 'questionpath';
import { describe, expect, it, vi } from 'vitest';
import { logger } from '@/core/logging/logger';
import { parseXml } from '@/core/xml/parseXml';
import type { XmlElement } from '@/core/xml/XmlElement';
import { InstructionSetXmlParserHelper as Helper } from './InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator, tagOf } from './NodeIterator';

describe('InstructionSetXmlParserHelper', () => {
  it('compares names of elements without regard to capitals', () => {
    // The tag itself is spelled without a final "e". The last name in the list is the correct
    // English word and must therefore not match.
    const isNegative = (name: string) => Helper.nameEquals(parseXml(`<${name}/>`), tags.XML_CANBE_NEGATIVE);
    expect(['CanBeNegativ', 'canbenegativ', 'CANBENEGATIV', 'CanBeNegative'].map(isNegative)).toEqual([
      true,
      true,
      true,
      false,
    ]);
    // tagOf returns the spelling used in the tags for each variant in case, and undefined for a
    // name that merely begins like a tag.
    expect(['other', 'Other', 'OTHER', 'others'].map((name) => tagOf(parseXml(`<${name}/>`)))).toEqual([
      'other',
      'other',
      'other',
      undefined,
    ]);
  });

  // Flags need the exact word apart from case, so a trailing space makes "true " false. Numbers
  // are read from the start of the text, so "12abc" gives 12.
  it.each([
    ['true', true, Number.NaN],
    ['TRUE', true, Number.NaN],
    ['true ', false, Number.NaN],
    ['yes', false, Number.NaN],
    ['', false, Number.NaN],
    ['1', false, 1],
    ['12abc', false, 12],
    [' 12', false, 12],
    ['-2.5', false, -2.5],
  ])('reads "%s" as the flag %s and the number %s', (text, flag, number) => {
    const node = parseXml(`<a>${text}</a>`);
    expect([Helper.getBoolean(node), Helper.getDouble(node), Helper.getInteger(node)]).toEqual([
      flag,
      number,
      Math.trunc(number),
    ]);
  });

  it('takes the id from the first attribute', () => {
    // Here "nr" comes before "id", so 12 and not 3 is expected: the position of the attribute
    // counts, not its name.
    expect(Helper.getLongAttributeId(parseXml('<Entry nr="12" id="3"/>'))).toBe(12);
    expect(() => Helper.getLongAttributeId(parseXml('<Entry/>'))).toThrow('"Entry" has no attribute');
  });

  it('counts the elements and not the texts between them', () => {
    const elements = new NodeIterator(parseXml('<a>\n <b/>x<!-- --><c/>\n</a>'));
    const visited = [...elements].map((element) => element.nodeName);
    // The index goes from -1 to 0 for b and 1 for c, and the last call, which finds nothing, still
    // raises it to 2.
    expect([visited, elements.index, elements.node]).toEqual([['b', 'c'], 2, undefined]);
    expect(new NodeIterator(parseXml('<a>text</a>')).moveToNext()).toBeUndefined();
  });

  // A missing ID becomes 0, but without an instruction type there is no reference, whatever the ID
  // says. The 4 is the index handed in by the test.
  it.each([
    ['<Instruction>7</Instruction><ID>12</ID>', new InstructionReference(7, 12, 4)],
    ['<instruction>7</instruction>', new InstructionReference(7, 0, 4)],
    ['<ID>12</ID>', undefined],
    ['<Instruction>0</Instruction><ID>12</ID>', undefined],
    ['<Instruction></Instruction><ID>12</ID>', undefined],
  ])('reads the instruction reference %s', (content, reference) => {
    expect(Helper.parseInstructionReference(parseXml(`<ISRef>${content}</ISRef>`), 4)).toEqual(reference);
  });

  // Index 0 is a valid buffer, while a missing index gives no reference. The type word is
  // case-sensitive, unlike the element names: "Int" falls back to String.
  it.each([
    ['<Index>3</Index><Buffer>int</Buffer>', new BufferReference(3, BufferType.Int)],
    ['<Index>0</Index><Buffer>double</Buffer>', new BufferReference(0, BufferType.Double)],
    ['<Index>3</Index><Buffer>Int</Buffer>', new BufferReference(3, BufferType.String)],
    ['<Index>3</Index>', new BufferReference(3, BufferType.String)],
    ['<Buffer>int</Buffer>', undefined],
  ])('reads the buffer reference %s', (content, reference) => {
    expect(Helper.parseBufferReference(parseXml(`<Storage>${content}</Storage>`))).toEqual(reference);
  });

  it('puts the parts of a message in order', () => {
    // The parts stand out of order and are mixed with a body part. The empty title part gets order
    // 0 and so comes first; the one in lower case is left out, because part names must match
    // exactly.
    const parts =
      '<MessageTitlePart><Order>2</Order><TextFix>120</TextFix><NewLineAfter>true</NewLineAfter></MessageTitlePart>' +
      '<MessageBodyPart><Order>0</Order></MessageBodyPart>' +
      '<MessageTitlePart><Order>1</Order><FontStyle>2</FontStyle>' +
      '<TextBuffer><Index>5</Index><Buffer>int</Buffer></TextBuffer></MessageTitlePart>' +
      '<MessageTitlePart/><messagetitlepart/>';
    expect(Helper.getTextParts('MessageTitlePart', parts)).toEqual([
      new TextPart(0, 0, undefined, 1, false),
      new TextPart(1, 0, new BufferReference(5, BufferType.Int), 2, false),
      new TextPart(2, 120, undefined, 1, true),
    ]);
    expect(Helper.getMessageParts('<MessagePart><TextFix>8</TextFix></MessagePart>')).toEqual([
      new MessagePart(0, 8, undefined, false),
    ]);
    expect([Helper.getTextParts('MessageTitlePart', ''), Helper.getMessageParts(parts)]).toEqual([[], []]);
    // The unclosed tag breaks the element that is wrapped around the text, and the parser's error
    // reaches the caller.
    expect(() => Helper.getMessageParts('<MessagePart>')).toThrow('No XML');
  });

  it('leaves out a part that cannot be written, and logs why', () => {
    const error = vi.spyOn(logger, 'error');
    const circular = parseXml('<MessagePart/>');
    // An element that contains itself makes the serializer recurse until the stack overflows,
    // which gives the RangeError expected below.
    circular.childNodes.push(circular);
    expect(Helper.nodeToString(circular as XmlElement)).toBe('');
    expect(error).toHaveBeenCalledWith(
      'QUESTIONPATH',
      'XmlParserBase | nodeToString failed - Reason: ',
      expect.any(RangeError),
    );
  });
});
