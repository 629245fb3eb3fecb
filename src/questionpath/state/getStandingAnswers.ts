/** The answers without those that are to be asked for again. While a changed answer is recorded, the state has both. */
export function getStandingAnswers<Answer extends { feedbackId: number }>(
  feedbacks: readonly Answer[],
  proposals: readonly Answer[],
): Answer[] {
  const proposed = new Set(proposals.map(({ feedbackId }) => feedbackId));
  return feedbacks.filter(({ feedbackId }) => !proposed.has(feedbackId));
}
