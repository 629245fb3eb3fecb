/** For tests: the files that were opened, and what is wrong with the viewer. */
export const fileViewer: { opened: string[]; error?: Error } = { opened: [] };

export async function openFile(path: string, _mimeType?: string): Promise<void> {
  if (fileViewer.error) throw fileViewer.error;
  fileViewer.opened.push(path);
}
