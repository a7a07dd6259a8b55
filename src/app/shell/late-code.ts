/**
 * What services of the first bundle open, though only in a session. Loaded through the second bundle it finds that code
 * there; an `import()` in the first one would split what both use into files of their own.
 */
export const loadPaymentForms = () => import('#payment-methods/widgets/payment-forms.service');

export const loadForcedForms = async () => ({
  ...(await import('#forms/widgets/client-questions.dialog')),
  ...(await import('#forms/data/forced-forms')),
});
