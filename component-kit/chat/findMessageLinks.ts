import { coordinatesMatcher, findLinks, longNumberMatcher, type TextPiece } from '../links/findLinks';

const mailWord = /^[\w.!#$%&'*+/=?^{|}~`-]+@[A-Za-z0-9-]+(\.[A-Za-z0-9-]+)*$/;
const webWord = /(www|https?:)\S+\w/;
const phoneNumber = /(\(\d{3}\)\s?|\d{3}[\s-]?)\d{3}[\s-]?\d{4}/;

/** The links of a chat message. Its last word decides whether positions and long numbers count as links. */
export function findMessageLinks(text: string): TextPiece[] {
  const lastWord = text.slice(text.lastIndexOf(' ') + 1);
  return findLinks(text, allowsNumbers(lastWord) ? [coordinatesMatcher, longNumberMatcher] : []);
}

function allowsNumbers(word: string): boolean {
  if (mailWord.test(word) || webWord.test(word)) return false;
  return word.includes('.') || (!word.includes(',') && isLikeNumber(word));
}

function isLikeNumber(word: string): boolean {
  return phoneNumber.test(word) ? !/[A-Za-z]/.test(word) : word.length > 7;
}
