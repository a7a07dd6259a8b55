export const AppConstants = {
  CLIENT_ERROR_MESSAGE: 'That did not work. Please try again.',
  ALL_FIELDS_REQUIRED_MESSAGE: 'Please fill in all required fields',
  INVALID_EMAIL_MESSAGE: 'Please enter a valid email address',
  SERVER_ERROR_MESSAGE: 'The service has a problem right now. Please try again in a moment.',
  NETWORK_ERROR_MESSAGE: 'No connection. Please check your network and try again.',
  GLOBAL_ID: 'korvane-notice',
  INFO_COLOR: 'info',
  DANGER_COLOR: 'danger',
} as const;

export const DEFAULT_ERROR_MESSAGE = 'An error occurred. Please try again!';
