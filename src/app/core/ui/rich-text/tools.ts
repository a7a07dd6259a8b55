/*
 * Describes the editor's toolbars as data, so that the editor component can draw and run a tool
 * without knowing what it does. A tap calls the tool's `format`, or opens its `choices`, of which
 * the tapped one is applied to the editor. `LINK` has neither, as its address must be asked for
 * first, and what is typed then passes through `linkAddress`. The editor compares tools by
 * identity, so the toolbars share the same objects.
 */
import type Squire from 'squire-rte';

export interface ToolChoice {
  readonly label: string;
  /** How its button previews it. */
  readonly style?: string;
  /** Shown as a coloured dot in place of the label. */
  readonly swatch?: string;
  readonly apply: (editor: Squire) => unknown;
}

/** A button of the toolbar. It switches a `format`, opens a row of `choices`, or asks for a link. */
export interface Tool {
  readonly label: string;
  readonly icon?: string;
  /** In place of an icon. */
  readonly glyph?: string;
  readonly style?: string;
  /** The element that is around the cursor while the tool is on. */
  readonly tag?: string;
  /**
   * `isOn` comes from looking for `tag` around the cursor, so a tool that has a `format` but no
   * `tag` would be told it is off at each tap and could not be switched off.
   */
  readonly format?: (editor: Squire, isOn: boolean) => unknown;
  readonly choices?: readonly ToolChoice[];
}

/**
 * The tag serves three times: as the letter on the button, as the element that Squire puts around
 * the text, and as the sign that the tool is on.
 */
const textStyle = (label: string, tag: string, style: string): Tool => ({
  label,
  tag,
  glyph: tag,
  style,
  // The first argument of `changeFormat` is what to add, the second what to remove, so null adds
  // nothing.
  format: (editor, isOn) => (isOn ? editor.changeFormat(null, { tag }) : editor.changeFormat({ tag })),
});

/** The value `null` takes the format off. */
const choices = (
  values: Readonly<Record<string, string | null>>,
  property: 'font-size' | 'font-family',
  apply: (editor: Squire, value: string | null) => unknown,
): readonly ToolChoice[] =>
  Object.entries(values).map(([label, value]) => ({
    label,
    style: value ? `${property}: ${value}` : '',
    // Small passes '0.75em' and is previewed with "font-size: 0.75em"; Normal passes null and has
    // no preview.
    apply: (editor) => apply(editor, value),
  }));

/**
 * "Default" comes first and has no swatch, so its label is shown; it passes null to take the
 * colour off.
 */
const palette = (
  colors: Readonly<Record<string, string>>,
  apply: (editor: Squire, color: string | null) => unknown,
): readonly ToolChoice[] => [
  { label: 'Default', apply: (editor) => apply(editor, null) },
  ...Object.entries(colors).map(([label, swatch]) => ({
    label,
    swatch,
    apply: (editor: Squire) => apply(editor, swatch),
  })),
];

const EMPHASIS = [
  textStyle('Bold', 'B', 'font-weight: 700'),
  textStyle('Italic', 'I', 'font-family: serif; font-style: italic'),
  textStyle('Underline', 'U', 'text-decoration: underline'),
];

const LAYOUT: readonly Tool[] = [
  textStyle('Strike through', 'S', 'text-decoration: line-through'),
  {
    label: 'Text size',
    icon: 'text-outline',
    choices: choices({ Small: '0.75em', Normal: null, Large: '1.5em', Huge: '2.5em' }, 'font-size', (editor, size) =>
      editor.setFontSize(size),
    ),
  },
  {
    label: 'Text colour',
    icon: 'color-palette-outline',
    choices: palette(
      { Red: '#c62f3b', Orange: '#d96c00', Green: '#1f8a4c', Blue: '#0b6bcb', Purple: '#7956ec' },
      (editor, color) => editor.setTextColor(color),
    ),
  },
  {
    label: 'Background colour',
    icon: 'color-fill-outline',
    choices: palette(
      { Red: '#ffd3d6', Yellow: '#fff3a3', Green: '#cdf0d8', Blue: '#cfe8ff', Purple: '#e3daff' },
      (editor, color) => editor.setHighlightColor(color),
    ),
  },
  {
    label: 'Font',
    glyph: 'F',
    style: 'font-family: serif',
    choices: choices({ 'Sans Serif': null, Serif: 'serif', Monospace: 'monospace' }, 'font-family', (editor, font) =>
      editor.setFontFace(font),
    ),
  },
  {
    label: 'Alignment',
    icon: 'reorder-four-outline',
    choices: Object.entries({ Left: '', Centre: 'center', Right: 'right', Justify: 'justify' }).map(
      ([label, side]) => ({
        label,
        apply: (editor) => editor.setTextAlignment(side),
      }),
    ),
  },
  {
    label: 'Numbered list',
    glyph: '1.',
    tag: 'OL',
    format: (editor, isOn) => (isOn ? editor.removeList() : editor.makeOrderedList()),
  },
  {
    label: 'Bullet list',
    icon: 'list-outline',
    tag: 'UL',
    format: (editor, isOn) => (isOn ? editor.removeList() : editor.makeUnorderedList()),
  },
];

/**
 * The editor tests for this very object. A copy would do nothing on a tap, as it has no `format`.
 */
export const LINK: Tool = { label: 'Link', icon: 'link-outline', tag: 'A' };

/**
 * The keys are the values that the editor's `toolbar` input accepts.
 */
export const TOOLBARS = {
  full: [...EMPHASIS, ...LAYOUT, LINK],
  withoutLink: [...EMPHASIS, ...LAYOUT],
  simple: [...EMPHASIS, LINK],
} as const;

/** What somebody typed, as the address of a link: "example.com" is a web page. Nothing for any other scheme. */
export function linkAddress(typed: string): string | undefined {
  const text = typed.trim();
  // An address with one of these schemes stays as typed, but needs something after the scheme and
  // no space within.
  if (/^(https?:\/\/|mailto:|tel:)\S+$/i.test(text)) return text;
  if (/^[^\s@/:]+@[^\s@/:]+$/.test(text)) return `mailto:${text}`;
  // Needs a dot before any colon or slash, and only digits as a port. "gym.example:8080/terms"
  // passes as host, port and path; "javascript:alert(document.cookie)" fails, since no dot comes
  // before its colon.
  return /^[^\s/:]+\.[^\s/:]+(:\d+)?([/?#]\S*)?$/.test(text) ? `https://${text}` : undefined;
}
