/**
 * Code that services of the first bundle open during a session. They load it through the second bundle: an `import()`
 * in the first one would split what both bundles use into many small files.
 */
export const loadPaymentForms = () => import('#payment-methods/widgets/payment-forms.service');

export const loadForcedForms = async () => ({
  ...(await import('#forms/widgets/client-questions.dialog')),
  ...(await import('#forms/data/forced-forms')),
});
