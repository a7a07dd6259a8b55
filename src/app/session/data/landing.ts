/** The first page of clients after the sign-in, by the value of the business's setting. */
const CLIENT_PAGES: Readonly<Record<string, string>> = {
  Bookings: '/tabs/bookings',
  Finances: '/tabs/payments',
  Assessments: '/my-assessments',
  Training: '/tabs/more',
  Store: '/tabs/stores',
  Shared: '/shared-documents',
};

export function clientLanding(word: string | undefined): string {
  return CLIENT_PAGES[word ?? ''] ?? '/tabs/dashboard';
}

/** Accounts are switched from the settings menu, so that opens again after a switch. */
export function trainerLanding(isSwitched: boolean): string {
  return isSwitched ? '/setting-menu' : '/tabs/dashboard/upcoming';
}
