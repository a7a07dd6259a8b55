import type { ChartConfiguration, ScriptableContext } from 'chart.js';

export type ChartConfig = ChartConfiguration<'line', number[], string> | ChartConfiguration<'bar', number[], string>;

export interface Series {
  readonly data: readonly number[];
  readonly label: string;
}

interface BarLook {
  /** The currency sign, before each amount. */
  readonly sign: string;
  /** Of the gradient, from the upper left to the lower right. */
  readonly colors: readonly [string, string];
}

const LINE_COLOR = '#0093ff';
const BAR_THICKNESS = 10;
const BAR_ROUNDNESS = 1.3;

// Chart.js watches and changes the lists and objects that it is given, so each chart gets its own.
const axes = () => ({
  x: { grid: { display: false }, border: { display: false } },
  y: { grid: { color: '#E1E6F0', drawTicks: false }, border: { display: false, dash: [3] } },
});

export function lineChart(series: readonly Series[], labels: readonly string[]): ChartConfig {
  const { x, y } = axes();
  const datasets = series.map(({ data, label }) => ({
    data: [...data],
    label,
    borderColor: LINE_COLOR,
    backgroundColor: LINE_COLOR,
    cubicInterpolationMode: 'monotone' as const,
  }));
  return {
    type: 'line',
    data: { labels: [...labels], datasets },
    options: {
      // Points are too small to tap: anywhere above or below one shows its tooltip.
      interaction: { mode: 'index', intersect: false },
      scales: { x, y: { ...y, ticks: { padding: 8 } } },
    },
  };
}

export function barChart(values: readonly number[], labels: readonly string[], { sign, colors }: BarLook): ChartConfig {
  const { x, y } = axes();
  const backgroundColor = ({ chart }: ScriptableContext<'bar'>) => {
    const gradient = chart.ctx.createLinearGradient(0, 0, 250, 300);
    colors.forEach((color, stop) => gradient.addColorStop(stop, color));
    return gradient;
  };
  const borderRadius = (BAR_THICKNESS * BAR_ROUNDNESS) / 2;
  return {
    type: 'bar',
    data: {
      labels: [...labels],
      datasets: [{ data: [...values], label: '', barThickness: BAR_THICKNESS, borderRadius, backgroundColor }],
    },
    options: {
      interaction: { mode: 'index', intersect: false },
      scales: {
        // Fewer labels read better than slanted ones.
        x: { ...x, ticks: { maxRotation: 0, autoSkipPadding: 12 } },
        y: { ...y, ticks: { callback: (value) => `${sign}${withoutFloatNoise(value)}   ` } },
      },
      plugins: {
        tooltip: { displayColors: false, callbacks: { title: () => '', label: ({ raw }) => `${sign}${String(raw)}` } },
      },
    },
  };
}

const withoutFloatNoise = (value: number | string) => Number(Number(value).toFixed(2));
