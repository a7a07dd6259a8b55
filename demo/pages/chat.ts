/*
 * Answers a chat widget's script from the app's own chat records. A POST to /sync is checked by
 * signature, may then add a message and mark the partner's messages as read, and ends by returning
 * the caller's conversations. Writing and reading share one request, so the reply already holds
 * what the same call has changed.
 */
import { Hono } from 'hono';
import type { Body, Site } from '../engine/action';
import { signatureOf } from '../engine/secrets';
import { fullName } from '../rules/accounts/people';
import { text } from '../rules/texts';
import { script } from './script';

/**
 * The chat provider's stand-in. Its script has one request: who asks, the partner whose conversation is on the screen
 * (`open`), and a `text` for that partner. The answer holds all conversations of the one who asks.
 */
export function chatPages({ db, clock }: Site): Hono {
  const personOf = (id: unknown) => db.clients.get(id) ?? db.trainers.get(id);

  return new Hono().get('/talk.js', script('talkjs')).post('/sync', async (context) => {
    // A body that is not valid JSON becomes an empty object and meets the same signature check as
    // any other.
    const body = await context.req.json<Body>().catch((): Body => ({}));
    const id = text(body.user);
    if (body.signature !== signatureOf(id)) return context.json({ error: 'Wrong signature' }, 401);
    // Run afresh for the lookup and again for the reply, so that a chat added in between is
    // included.
    const own = () => db.chats.where(({ user_ids }) => user_ids.includes(id));
    const [me, partner] = [personOf(id), personOf(body.open)];

    if (me && partner) {
      // Each negation turns a lookup into a boolean, and the two differ when exactly one person is
      // a client. A client and a trainer give false !== true, hence true; two clients give false
      // !== false, hence false.
      const isClientAndTrainer = !db.clients.get(id) !== !db.clients.get(partner.id);
      if (me.business_id !== partner.business_id || !isClientAndTrainer)
        return context.json({ error: 'No permission' }, 403);
      // Stays undefined when the two have never written, so merely opening a conversation stores
      // no empty chat.
      let chat = own().find(({ user_ids }) => user_ids.includes(partner.id));
      if (text(body.text)) {
        chat ??= db.chats.add({ business_id: me.business_id, user_ids: [id, partner.id], custom: {}, messages: [] });
        chat.custom = {};
        chat.messages.push({ sender_id: id, text: text(body.text), time: clock.time(), is_read: 0 });
      }
      // Having the conversation open counts as reading it. The caller's own messages keep their 0
      // until the partner syncs with this chat open.
      for (const message of chat?.messages ?? []) if (message.sender_id !== id) message.is_read = 1;
    } else if (text(body.text)) return context.json({ error: 'Nobody to write to' }, 404);

    return context.json(
      own().flatMap(({ user_ids, custom, messages }) => {
        // A conversation whose other member is no longer found yields an empty array, which
        // flatMap drops from the reply.
        const other = personOf(user_ids.find((userId) => userId !== id));
        const unread = messages.filter(({ sender_id, is_read }) => sender_id !== id && !is_read).length;
        return other ? { partner: { id: other.id, name: fullName(other) }, custom, messages, unread } : [];
      }),
    );
  });
}
