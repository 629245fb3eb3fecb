import { describe, expect, it } from 'vitest';
import { maskSecrets, toLogText } from './maskSecrets';

describe('toLogText', () => {
  it.each([
    ['a member', { accessToken: 'abc', name: 'Jo' }, '{"accessToken":"...","name":"Jo"}'],
    ['a member deep inside', { a: [{ user: { password: 'x' } }] }, '{"a":[{"user":{"password":"..."}}]}'],
    ['a whole record', { changePasswordTokens: { a: 'b' } }, '{"changePasswordTokens":"..."}'],
    [
      'a body that is JSON text',
      { body: '{"userPwd":"x","n":1}' },
      '{"body":"{\\"userPwd\\":\\"...\\",\\"n\\":1}"}',
    ],
    ['a chat message', { msgId: 'a', msgBody: { message: 'I am ill' } }, '{"msgId":"a","msgBody":"..."}'],
    ['a text message', { Text: 'I am ill', Time: 5 }, '{"Text":"...","Time":5}'],
    ['the mileage that a driver types', { id: 5, odoMeter: 120500 }, '{"id":5,"odoMeter":"..."}'],
    ['a push', { alert: '{"title":"Ben","body":"I am ill"}' }, '{"alert":"..."}'],
    [
      'the words of a notification',
      { id: 7, title: 'Ben', message: 'I am ill', userInfo: { payload: { title: 'Ben', body: 'I am ill' } } },
      '{"id":7,"title":"...","message":"...","userInfo":{"payload":{"title":"...","body":"..."}}}',
    ],
    [
      'those that come as JSON text',
      { notification: '{"title":"Trip of Ben","body":"Ghent"}' },
      '{"notification":"{\\"title\\":\\"...\\",\\"body\\":\\"...\\"}"}',
    ],
    [
      'an e-mail address in the id of an account',
      { userId: 'auth0|ben.c@corvanta.test', url: 'https://a.test/auth0%7Cben.c%40corvanta.test/roles' },
      '{"userId":"auth0|...","url":"https://a.test/.../roles"}',
    ],
    ['another spelling', { authorization: 'Bearer abc' }, '{"authorization":"..."}'],
  ])('hides %s', (_what, value, text) => {
    expect(toLogText(value)).toBe(text);
  });

  it('keeps everything else, and secrets that are not set', () => {
    const value = {
      token: undefined,
      password: null,
      idToken: '',
      note: 'my "token" is {lost}',
      failure: { message: 'Not found', errors: [] },
      at: new Date(0),
    };
    expect(toLogText(value)).toBe(JSON.stringify(value));
    expect(toLogText(undefined)).toBe('undefined');
  });
});

describe('maskSecrets', () => {
  it.each([
    ['JSON behind words', 'sent: {"token":"a\\"b","id":5}', 'sent: {"token":"...","id":5}'],
    ['JSON that was cut off', '{"id":5,"password":"secr', '{"id":5,"password":"..."'],
    ['JSON inside JSON with words behind', '{"b":"{\\"token\\":\\"secret\\"}"} end', undefined],
    ['a number', 'x {"token": 12345, "id": 5} y', 'x {"token": "...", "id": 5} y'],
  ])('hides secrets in %s', (_what, text, expected) => {
    const masked = maskSecrets(text);
    if (expected) expect(masked).toBe(expected);
    expect(masked).not.toMatch(/secr|12345/);
  });

  it('leaves the value itself untouched', () => {
    const value = { user: { token: 'abc' }, list: [1, 'two'] };
    expect(maskSecrets(value)).toEqual({ user: { token: '...' }, list: [1, 'two'] });
    expect(value.user.token).toBe('abc');
  });
});
