import { html } from 'hono/html';

type Content = ReturnType<typeof html>;

/** The frame of the small pages that stand in for mail programs, sign-on pages and payment providers. */
export const page = (title: string, content: Content) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          body {
            font:
              16px/1.5 system-ui,
              sans-serif;
            color: #282b31;
            max-width: 40rem;
            margin: 2rem auto;
            padding: 0 1rem;
          }
          input,
          button {
            font: inherit;
            display: block;
            width: 100%;
            box-sizing: border-box;
            margin: 0.25rem 0 1rem;
            padding: 0.6rem;
          }
          article {
            border-top: 1px solid #e4e9f2;
            padding: 0.75rem 0;
            white-space: pre-wrap;
            overflow-wrap: anywhere;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`;
