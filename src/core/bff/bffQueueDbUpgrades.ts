import type { SchemaDescription } from '../database/schemaDescription';

export const bffQueueDbUpgrades: SchemaDescription = {
  version: 2,
  upgrades: {
    to_v1: [
      'drop table if exists messageQueue',
      'create table if not exists messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(100), httpAction varchar(10), userId int, timeStamp bigint)',
    ],
    to_v2: ['alter table messageQueue add column headers varchar(1000)'],
    to_latest_version: [
      'create table messageQueue (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, priority int, requestBody varchar(1000), route varchar(20), type varchar(10), extraData varchar(1000), httpAction varchar(10), userId int, timeStamp bigint, headers varchar(1000))',
    ],
  },
};
