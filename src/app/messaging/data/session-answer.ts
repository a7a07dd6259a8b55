import { formatDate } from '#core/format/dates';
import { MessageReplyRequest } from '#core/models/messaging/message';
import { live } from '#core/state/live';

/** The quarter hours of a day, as they are shown and sent: "12:00 am" to "11:45 pm". */
export const SUGGESTED_TIMES = Array.from({ length: 96 }, (_, quarter) => {
  const hour = Math.floor(quarter / 4);
  return `${hour % 12 || 12}:${String((quarter % 4) * 15).padStart(2, '0')} ${hour < 12 ? 'am' : 'pm'}`;
});

export interface SessionAnswer {
  request: MessageReplyRequest;
  suggestedDate: string;
  suggestedTime: string;
}

export const newSessionAnswer = (): SessionAnswer =>
  live<SessionAnswer>({ request: MessageReplyRequest.APPROVED, suggestedDate: formatDate(), suggestedTime: '' });

export const isSuggestion = ({ request }: SessionAnswer) => request === MessageReplyRequest.SUGGEST_OTHER_TIME;

export const isAnswerComplete = (answer: SessionAnswer) =>
  !isSuggestion(answer) || (!!answer.suggestedDate && !!answer.suggestedTime);

export function answerPayload(answer: SessionAnswer) {
  const { request, suggestedDate, suggestedTime } = answer;
  return {
    request,
    ...(isSuggestion(answer) && { date: formatDate(suggestedDate, 'dd/MM/yyyy'), time: suggestedTime }),
  };
}
