import { describe, expect, it } from 'vitest';
import { parseXml } from './parseXml';
import { serializeXml } from './XmlElement';

describe('parseXml', () => {
  it('keeps names, attributes, texts and their order', () => {
    const root = parseXml(
      '\uFEFF<?xml version="1.0"?>\r\n<!DOCTYPE IS>\n<!-- <old> --><IS a="1 > 0" b=\'"\' >\r\n' +
        ' <T id="7">Tom &amp; Jerry &#65;&#x1F69A;<![CDATA[<b>&amp;]]></T ><Leeg/><T\n id="8">a<i>b</i>c</T>\n</IS>\n',
    );
    expect(serializeXml(root)).toBe(
      '<IS a="1 &gt; 0" b="&quot;">\n <T id="7">Tom &amp; Jerry A🚚&lt;b&gt;&amp;amp;</T><Leeg></Leeg>' +
        '<T id="8">a<i>b</i>c</T>\n</IS>',
    );
    expect(root.textContent).toBe('\n Tom & Jerry A🚚<b>&amp;abc\n');
  });

  it.each([
    ['an empty text', ''],
    ['no element', 'instruction set'],
    ['text before the root element', 'x<IS></IS>'],
    ['text after the root element', '<IS></IS>x'],
    ['two root elements', '<IS></IS><IS></IS>'],
    ['an element that is not closed', '<IS><Menus></IS>'],
    ['a closing tag too many', '<IS></IS></IS>'],
    ['an attribute without quotes', '<IS a=1></IS>'],
    ['a tag inside a tag', '<IS <a></IS>'],
    ['a tag without a name', '<IS>1 < 2</IS>'],
    ['a loose ampersand', '<IS>Tom & Jerry</IS>'],
    ['an unknown entity', '<IS>&x;</IS>'],
    ['a property of every object as an entity', '<IS>&constructor;</IS>'],
    ['a character that does not exist', '<IS>&#x110000;</IS>'],
    [
      'entities that grow',
      '<!DOCTYPE IS [<!ENTITY a "ha"><!ENTITY b "&a;&a;&a;&a;&a;&a;&a;&a;&a;&a;">]><IS>&b;</IS>',
    ],
  ])('refuses %s', (_name, text) => {
    expect(() => parseXml(text)).toThrow('No XML: ');
  });

  it('refuses a set that was cut off, wherever that was', () => {
    const set = '<?xml version="1.0"?><!-- a --><IS><IS a="1"><![CDATA[b]]></IS ><IS/>&amp;<IS>c</IS></IS>';
    for (let length = 0; length < set.length; length += 1) {
      expect(() => parseXml(set.slice(0, length))).toThrow('No XML: ');
    }
    expect(parseXml(set).textContent).toBe('b&c');
  });

  it('names the line of the fault', () => {
    expect(() => parseXml('<IS>\r\n<Menus>\r\n</IS>')).toThrow('No XML: unexpected end of "IS" in line 3');
  });
});
