import { readFile, writeFile } from 'node:fs/promises';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

const [width, height] = [640, 480];
const scale = 3;
const [top, bottom] = [160, 320];

/** Saves a film of a label with the barcode, which a browser can use as its camera. */
export async function writeLabelVideo(file: string, text: string): Promise<void> {
  const wasm = await readFile('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm');
  await prepareZXingModule({ overrides: { wasmBinary: wasm.buffer as ArrayBuffer }, fireImmediately: true });
  const { symbol } = await writeBarcode(text, { format: 'Code128', scale });

  const left = Math.floor((width - symbol.width * scale) / 2);
  const brightness = Buffer.alloc(width * height, 255);
  for (let row = top; row < bottom; row += 1) {
    for (let column = 0; column < symbol.width * scale; column += 1) {
      const isWhite = symbol.data[Math.floor(column / scale)];
      brightness[row * width + left + column] = isWhite ? 255 : 0;
    }
  }
  const colours = Buffer.alloc((width * height) / 2, 128);
  const frame = Buffer.concat([Buffer.from('FRAME\n'), brightness, colours]);
  const head = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`);
  await writeFile(file, Buffer.concat([head, ...Array<Buffer>(10).fill(frame)]));
}
