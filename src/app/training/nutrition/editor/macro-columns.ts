export const MACRO_COLUMNS = [
  { key: 'energy', title: 'CALS', unit: '(cal)', name: 'calories' },
  { key: 'protein', title: 'PROT', unit: '(g)', name: 'protein' },
  { key: 'carbohydrates', title: 'CARBS', unit: '(g)', name: 'carbohydrates' },
  { key: 'fat', title: 'FAT', unit: '(g)', name: 'fat' },
] as const;
