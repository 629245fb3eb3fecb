/**
 * Gives the language files of `moment` the type `any`, so that named imports from them compile.
 */
declare module 'moment/locale/*.js';
