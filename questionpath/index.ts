export * from './questionPathCore';
