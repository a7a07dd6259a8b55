/*
 * Wraps a title and a piece of content in a complete HTML document, with the styles inline so that
 * no further request is needed. The title is escaped and used twice, in the tab and as the
 * heading, while content made with the html tag goes in as markup. The styles address bare
 * elements, so the markup decides the look: an article widens the column from 26rem to 40rem, and
 * the first button of a form is filled while the later ones stay white.
 */
import { html } from 'hono/html';

/**
 * Taken from the tag's own return type, which is finished markup or a promise of it. A bare string
 * does not fit, so text has to pass through the tag, and be escaped there, first.
 */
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
            background: #f4f6fb;
            margin: 0;
            padding: 2rem 1rem;
          }
          main {
            max-width: 26rem;
            margin: auto;
            padding: 1.5rem;
            background: #fff;
            border-radius: 1rem;
            box-shadow: 0 1px 8px #282b311a;
          }
          main:has(article) {
            max-width: 40rem;
          }
          h1 {
            margin: 0 0 1rem;
            font-size: 1.5rem;
          }
          input,
          button {
            font: inherit;
            display: block;
            width: 100%;
            box-sizing: border-box;
            margin: 0.25rem 0 1rem;
            padding: 0.75rem;
            border: 1px solid #8b93a5;
            border-radius: 0.6rem;
          }
          button {
            background: #fff;
            color: inherit;
            font-weight: bold;
            cursor: pointer;
          }
          button:first-of-type {
            background: #6c4ee0;
            border-color: #6c4ee0;
            color: #fff;
          }
          article {
            border-top: 1px solid #e4e9f2;
            padding: 0.75rem 0;
            white-space: pre-wrap;
            overflow-wrap: anywhere;
          }
          iframe {
            width: 100%;
            border: 0;
          }
        </style>
      </head>
      <body>
        <main>
          <h1>${title}</h1>
          ${content}
        </main>
      </body>
    </html>`;
