/*
 * Puts functions from several modules on one injectable object, so that a caller needs a single
 * instance to reach them. Each field holds the function itself, not a wrapper, so parameters,
 * defaults and results are those of its module.
 */
import { Service } from '@angular/core';
import { isEmail, isEmpty, isNull, isTrue, isUnlimited, toBit } from './checks';
import { isAuthenticateRoute, isBookingsRoute, isDashboardRoute, isEventListRoute } from './route-kinds';
import { getLink, isUrlValid, linkify } from './links';
import { getFileSize, parseSecToMin } from './units';
import { isLeapYear } from './dates';
import { getIntDecimalPrice, priceToNumber } from './money';

/** The general helpers as `func`. They have no state: prefer importing the function itself. */
@Service()
export class FuncService {
  readonly isEmail = isEmail;
  readonly isEmpty = isEmpty;
  readonly isNull = isNull;
  readonly isTrue = isTrue;
  readonly toBit = toBit;
  readonly isUnlimited = isUnlimited;
  readonly isDashboardRoute = isDashboardRoute;
  readonly isEventListRoute = isEventListRoute;
  readonly isBookingsRoute = isBookingsRoute;
  readonly isAuthenticateRoute = isAuthenticateRoute;
  readonly isUrlValid = isUrlValid;
  /**
   * Returns a `Markup`, not a string: use `String()` where the text itself is needed.
   */
  readonly linkify = linkify;
  readonly getLink = getLink;
  readonly parseSecToMin = parseSecToMin;
  readonly getFileSize = getFileSize;
  readonly isLeapYear = isLeapYear;
  readonly getIntDecimalPrice = getIntDecimalPrice;

  // No screen uses what follows.

  readonly getNumInString = priceToNumber;
}
