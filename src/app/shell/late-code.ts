/**
 * Code that the first bundle opens later, mostly during a session. It is loaded through the second bundle: an `import()`
 * in the first one would split what both bundles use into many small files.
 */
export const loadPaymentForms = () => import('#payment-methods/widgets/payment-forms.service');

export const loadForcedForms = async () => ({
  ...(await import('#forms/widgets/client-questions.dialog')),
  ...(await import('#forms/data/forced-forms')),
});

export const loadWhoAreYou = () => import('#sign-in/widgets/who-are-you.dialog').then((m) => m.WhoAreYouModalComponent);
