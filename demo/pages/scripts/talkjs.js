// Stands in for TalkJS: the calls that the app makes, over the demo service's /demo/talkjs/sync.
(() => {
  const SYNC = new URL('sync', document.currentScript.src);
  /** Milliseconds between two requests: with a chat on the screen, and for the unread count alone. */
  const [OFTEN, SELDOM] = [1000, 5000];

  const STYLE = `
    :host { display: flex; flex-direction: column; height: 100%; }
    * { box-sizing: border-box; }
    [hidden] { display: none !important; }
    button, input { min-height: 44px; font: inherit; color: inherit; border: 0; background: none; }
    header { display: flex; align-items: center; gap: 8px; min-height: 48px; padding: 0 16px; background: #fff; }
    header button { padding: 0 8px 0 0; color: var(--ion-color-primary); }
    .items { display: flex; flex: 1; flex-direction: column; gap: 8px; padding: 12px; overflow-y: auto; }
    .chat { display: grid; flex: none; grid-template-columns: 1fr auto; gap: 2px 8px; padding: 12px 16px; text-align: start; background: #fff; border-radius: 12px; }
    .last { grid-column: 1 / -1; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; opacity: 0.75; }
    .unread { padding: 0 8px; border-radius: 12px; }
    .bubble { align-self: flex-start; max-width: 80%; margin: 0; padding: 8px 12px; white-space: pre-wrap; overflow-wrap: anywhere; background: #fff; border-radius: 14px; }
    .bubble small { display: block; font-size: 11px; }
    .mine { align-self: flex-end; }
    .mine, .unread, form button { color: #fff; background: var(--ion-color-primary); }
    .empty { margin: auto; opacity: 0.75; }
    form { display: flex; gap: 8px; padding: 8px 12px; background: #fff; }
    input { flex: 1; min-width: 0; padding: 0 16px; border: 1px solid #c5cbd8; border-radius: 22px; }
    form button { padding: 0 16px; border-radius: 22px; }
  `;

  function make(tag, properties, ...children) {
    const element = Object.assign(document.createElement(tag), properties);
    element.append(...children);
    return element;
  }

  class User {
    constructor(attributes) {
      // TalkJS takes numbers too.
      Object.assign(this, attributes, { id: String(attributes.id) });
    }
  }

  /** An inbox, or without the feed a chat box. */
  class View {
    #filter = {};
    #drawn = '';
    #parts;

    constructor(session, hasFeed, conversation) {
      Object.assign(this, { session, hasFeed, partner: conversation?.partner });
    }

    get isShown() {
      return !!this.#parts?.host.offsetParent;
    }

    setFeedFilter({ custom = {} }) {
      this.#filter = custom;
      this.draw();
    }

    select(conversation) {
      this.partner = conversation?.partner;
      this.#parts?.form.reset();
      this.draw();
      return this.session.sync();
    }

    async mount(element) {
      const field = make('input', { placeholder: 'Say something...', ariaLabel: 'Chat message', autocomplete: 'off' });
      const onsubmit = (event) => {
        event.preventDefault();
        void this.#send(field);
      };
      const back = make('button', { hidden: !this.hasFeed, onclick: () => this.select(null) }, '‹ Inbox');
      const [host, name, items] = [make('div'), make('b'), make('div', { className: 'items' })];
      const [header, form] = [
        make('header', {}, back, name),
        make('form', { onsubmit }, field, make('button', {}, 'Send')),
      ];
      host.attachShadow({ mode: 'open' }).append(make('style', {}, STYLE), header, items, form);
      this.#parts = { host, name, items, header, form };
      element.replaceChildren(host);
      if (!(await this.session.sync())) throw new Error('The chat service is not reachable');
    }

    destroy() {
      this.#parts?.host.remove();
    }

    draw() {
      const { chats } = this.session;
      const state = JSON.stringify([this.partner, this.#filter, chats]);
      if (!this.#parts || state === this.#drawn) return;
      this.#drawn = state;
      const { name, items, header, form } = this.#parts;
      form.hidden = !this.partner;
      header.hidden = !this.partner || !this.hasFeed;
      name.textContent = this.partner?.name ?? '';
      const rows = this.partner ? this.#bubbles(chats) : this.#feed(chats);
      const empty = make('p', { className: 'empty' }, this.partner ? 'No messages yet' : 'No conversations yet');
      items.replaceChildren(...(rows.length ? rows : [empty]));
      if (this.partner) items.scrollTop = items.scrollHeight;
    }

    #feed(chats) {
      const tests = Object.entries(this.#filter);
      return chats
        .filter(({ custom }) => tests.every(([field, [sign, value]]) => (custom[field] === value) === (sign === '==')))
        .sort((a, b) => b.messages.at(-1).time.localeCompare(a.messages.at(-1).time))
        .map(({ partner, messages, unread }) =>
          make(
            'button',
            { className: 'chat', onclick: () => this.select({ partner }) },
            make('b', {}, partner.name),
            make('span', { className: 'unread', hidden: !unread }, unread),
            make('span', { className: 'last' }, messages.at(-1).text),
          ),
        );
    }

    #bubbles(chats) {
      const messages = chats.find(({ partner }) => partner.id === this.partner.id)?.messages ?? [];
      return messages.map(({ sender_id, text, time }) =>
        make(
          'p',
          { className: sender_id === this.partner.id ? 'bubble' : 'bubble mine' },
          make('span', {}, text),
          make('small', {}, time.slice(0, 16)),
        ),
      );
    }

    async #send(field) {
      const text = field.value.trim();
      if (!text) return;
      field.value = '';
      if (!(await this.session.sync(text))) field.value ||= text;
    }
  }

  class Session {
    chats = [];
    #views = [];
    #listeners = new Set();
    #unread = '';
    #requests = 0;
    #timer;
    #isOver = false;

    unreads = {
      onChange: (tell) => {
        this.#listeners.add(tell);
        void this.sync();
        return { unsubscribe: () => this.#listeners.delete(tell) };
      },
    };

    constructor({ me, signature }) {
      Object.assign(this, { me, signature });
    }

    getOrCreateConversation(id) {
      const conversation = {
        id,
        setParticipant: (user) => {
          if (user.id !== this.me.id) conversation.partner = user;
        },
      };
      return conversation;
    }

    createInbox = ({ selected } = {}) => this.#add(new View(this, true, selected));
    createChatbox = (conversation) => this.#add(new View(this, false, conversation));
    /** The demo sends no push notifications. */
    setPushRegistration = () => Promise.resolve();
    unsetPushRegistration = () => Promise.resolve();

    destroy() {
      this.#isOver = true;
      clearTimeout(this.#timer);
      for (const view of this.#views) view.destroy();
    }

    /** Sends a text, if there is one, and fetches the conversations. False when that failed. */
    async sync(text) {
      if (this.#isOver) return false;
      const request = ++this.#requests;
      const shown = this.#views.find((view) => view.isShown);
      const body = JSON.stringify({ user: this.me.id, signature: this.signature, open: shown?.partner?.id, text });
      const chats =
        navigator.onLine &&
        (await fetch(SYNC, { method: 'POST', body })
          .then((answer) => answer.ok && answer.json())
          .catch(() => false));
      if (request === this.#requests && !this.#isOver) {
        if (chats) this.#take(chats);
        this.#pollLater();
      }
      return !!chats;
    }

    #pollLater() {
      clearTimeout(this.#timer);
      const poll = () => (document.hidden ? this.#pollLater() : this.sync());
      this.#timer = setTimeout(poll, this.#views.length ? OFTEN : SELDOM);
    }

    #take(chats) {
      this.chats = chats;
      for (const view of this.#views) view.draw();
      const unread = chats.filter((chat) => chat.unread);
      if (JSON.stringify(unread) === this.#unread) return;
      this.#unread = JSON.stringify(unread);
      for (const tell of this.#listeners) tell(unread);
    }

    #add(view) {
      this.#views.push(view);
      return view;
    }
  }

  // Like the real script, it builds on what the page's own snippet has left, and is ready a little after it has loaded.
  const { c: waiting } = window.Talk.ready;
  const tell = ([use, resolve, reject]) => Promise.resolve().then(use).then(resolve, reject);
  setTimeout(() => {
    Object.assign(window.Talk, { User, Session, oneOnOneId: (a, b) => [a.id, b.id].sort().join('-') });
    waiting.splice(0).forEach(tell);
    waiting.push = tell;
  });
})();
