export enum CancelAccountReason {
  BUSINESS_CLOSED = 'business_closed',
  TO_ANOTHER_PROVIDER = 'to_another_provider',
  NOT_USING_ENOUGH = 'not_using_enough',
  NEED_SPECIFIC_FEATURES = 'need_specific_features',
  HARD_TO_IMPLEMENT = 'hard_to_implement',
  TOO_EXPENSIVE = 'too_expensive',
  OTHER = 'other',
}
