/** A picture and a document for chats and trips. They are generated, so the repository contains no binary files. */
import { crc32, deflateSync } from 'node:zlib';

type Colour = readonly [number, number, number];

/** The colour of a point in the picture: a warehouse with five docks, one of them marked. `x` and `y` are 0 to 1. */
function yardAt(x: number, y: number): Colour {
  if (y > 0.72) return Math.abs(((x - 0.05) % 0.18) - 0.005) < 0.004 ? [240, 240, 235] : [92, 96, 102];
  if (y < 0.25) return [170 + y * 160, 205 + y * 100, 240];
  if (y < 0.3) return [52, 78, 110];
  const dock = Math.floor((x - 0.05) / 0.18);
  const across = (x - 0.05) / 0.18 - dock;
  if (y < 0.44 || dock < 0 || dock > 4 || across < 0.14 || across > 0.86) return [214, 218, 222];
  if (y % 0.035 < 0.005) return [60, 66, 74];
  return dock === 3 ? [239, 140, 30] : [128, 138, 150];
}

export function yardPicture(width: number, height: number): Buffer {
  const lineLength = 1 + width * 3;
  const lines = Buffer.alloc(lineLength * height);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) lines.set(yardAt(x / width, y / height), y * lineLength + 1 + x * 3);
  }
  const head = Buffer.concat([number(width), number(height), Buffer.from([8, 2, 0, 0, 0])]);
  const signature = Buffer.from('89504e470d0a1a0a', 'hex');
  return Buffer.concat([
    signature,
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(lines)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function number(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

function chunk(name: string, content: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name), content]);
  return Buffer.concat([number(content.length), named, number(crc32(named))]);
}

/** A page with these lines, which must not contain brackets. */
export function pdfDocument(lines: readonly string[]): Buffer {
  const text = `BT /F1 14 Tf 24 TL 60 780 Td ${lines.map((line) => `(${line}) Tj T*`).join(' ')} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  for (const [index, object] of objects.entries()) {
    table += `${String(file.length).padStart(10, '0')} 00000 n \n`;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
  }
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + table + trailer);
}
