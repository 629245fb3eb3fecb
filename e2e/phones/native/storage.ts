import fs from 'node:fs';
import { dirname } from 'node:path';
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import type { AppProcess } from '../device/AppProcess';
import type { Device } from '../device/Device';
import { SharedObject } from './sharedObjects';

/** Real databases in the phone's folder. When the process ends, uncommitted changes are lost. */
export function sqliteModule(app: AppProcess, device: Device) {
  const connections = new Map<string, DatabaseSync>();
  const connect = (path: string) => {
    const known = connections.get(path);
    if (known) return known;
    fs.mkdirSync(dirname(device.fileAt(path)), { recursive: true });
    const connection = new DatabaseSync(device.fileAt(path));
    // There are no power failures here, and waiting for the disk would take most of a road's time.
    connection.exec('PRAGMA synchronous = OFF');
    connections.set(path, connection);
    return connection;
  };
  const close = (path: string) => {
    connections.get(path)?.close();
    connections.delete(path);
  };
  app.ended.addEventListener('abort', () => [...connections.keys()].forEach(close));

  class NativeDatabase {
    constructor(readonly path: string) {}
    async initAsync() {}
    closeAsync = () => app.later(() => close(this.path));
    execAsync = (sql: string) => app.later(() => connect(this.path).exec(sql));
    isInTransactionAsync = () => app.later(() => connect(this.path).isTransaction);
    prepareAsync = async (statement: NativeStatement, sql: string) => Object.assign(statement, { sql });
  }

  class NativeStatement {
    sql = '';
    private columns: string[] = [];
    private rows: unknown[] = [];

    runAsync({ path }: NativeDatabase, values: Record<string, SQLInputValue>) {
      return app.later(() => {
        const statement = connect(path).prepare(this.sql);
        statement.setReturnArrays(true);
        const [firstRowValues = [], ...rows] = statement.all(...Object.values(values));
        this.rows = rows;
        this.columns = statement.columns().map(({ name }) => name);
        const counts = 'SELECT last_insert_rowid() AS lastInsertRowId, changes() AS changes';
        return { firstRowValues, ...connect(path).prepare(counts).get() };
      });
    }
    getAllAsync = async () => this.rows.splice(0);
    stepAsync = async () => this.rows.shift() ?? null;
    getColumnNamesAsync = async () => this.columns;
    async resetAsync() {}
    async finalizeAsync() {}
  }

  return {
    NativeDatabase,
    NativeStatement,
    defaultDatabaseDirectory: `${decodeURIComponent(device.appFolder.replace('file://', ''))}Documents/SQLite`,
    deleteDatabaseAsync: (path: string) => app.later(() => fs.rmSync(device.fileAt(path))),
  };
}

export function fileSystemModule(app: AppProcess, device: Device) {
  class Entry extends SharedObject {
    constructor(readonly uri: string) {
      super();
    }
    protected get onDisk(): string {
      return device.fileAt(this.uri);
    }
    validatePath(): void {
      if (!/^file:[^ [\]|]+$/.test(this.uri)) app.reportFault(`No phone takes the address ${this.uri}`);
    }
    delete(): void {
      fs.rmSync(this.onDisk, { recursive: true });
    }
    protected stats() {
      return fs.statSync(this.onDisk, { throwIfNoEntry: false });
    }
  }

  class FileSystemFile extends Entry {
    get exists(): boolean {
      return this.stats()?.isFile() ?? false;
    }
    info() {
      return { exists: this.exists, size: this.stats()?.size };
    }
    write(text: string, options?: { append?: boolean }) {
      return app.later(() => fs.writeFileSync(this.onDisk, text, { flag: options?.append ? 'a' : 'w' }));
    }
    text() {
      return app.later(() => fs.readFileSync(this.onDisk, 'utf8'));
    }
    base64() {
      return app.later(() => fs.readFileSync(this.onDisk, 'base64'));
    }
    copy(to: FileSystemFile) {
      return app.later(() => fs.copyFileSync(this.onDisk, to.onDisk));
    }
    /** Like `FileSystemModule.swift` and `.kt`: an iPhone uses the extension, Android the type. */
    preview({ mimeType }: { mimeType?: string }) {
      return app.later(() => {
        const name = decodeURIComponent(this.uri.split('/').pop() ?? '');
        if (!this.exists) throw new Error(`There is no file ${name} to show`);
        if (device.os === 'ios' ? !/\.[a-z]{3,4}$/i.test(name) : !mimeType)
          throw new Error(`${name} cannot be shown`);
        device.shownFiles.push(name);
      });
    }
    move(to: FileSystemFile) {
      return app.later(() => fs.renameSync(this.onDisk, to.onDisk));
    }
  }

  class FileSystemDirectory extends Entry {
    get exists(): boolean {
      return this.stats()?.isDirectory() ?? false;
    }
    create(): void {
      fs.mkdirSync(this.onDisk, { recursive: true });
    }
    listAsRecords() {
      return fs.readdirSync(this.onDisk, { withFileTypes: true }).map((entry) => ({
        isDirectory: entry.isDirectory(),
        uri: `${this.uri.replace(/\/$/, '')}/${encodeURIComponent(entry.name)}`,
      }));
    }
  }

  const folders = {
    documentDirectory: `${device.appFolder}Documents/`,
    cacheDirectory: `${device.appFolder}Library/Caches/`,
  };
  for (const folder of Object.values(folders)) new FileSystemDirectory(folder).create();
  return {
    ...folders,
    FileSystemFile,
    FileSystemDirectory,
    FileSystemUploadTask: class {},
    FileSystemDownloadTask: class {},
    downloadFileAsync: (address: string, { uri }: FileSystemFile) =>
      app.later(async () => {
        if (device.os === 'android' && /[ "<>\\^`{|}]/.test(address))
          throw new Error(`URISyntaxException: Illegal character in ${address}`);
        const response = await fetch(device.reach(address), { signal: app.ended });
        if (!response.ok) throw new Error(`The download was answered with ${response.status}`);
        fs.writeFileSync(device.fileAt(uri), await response.bytes());
        return uri;
      }),
  };
}

export function secureStoreModule(app: AppProcess, { os, secrets }: Device) {
  return {
    AFTER_FIRST_UNLOCK: os === 'ios' ? 0 : undefined,
    getValueWithKeyAsync: (key: string) => app.later(() => secrets.get(key) ?? null),
    setValueWithKeyAsync: (value: string, key: string) => app.later(() => void secrets.set(key, value)),
    deleteValueWithKeyAsync: (key: string) => app.later(() => void secrets.delete(key)),
  };
}
