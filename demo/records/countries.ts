/*
 * Turns one compact text table into the country list, sorted by English name, and derives the
 * currencies from that list, so a currency is known here only if some country uses it. Both are
 * built once, when the module loads, and the functions below only read them. Names come from the
 * `Intl` data of the runtime, not from the table, so their spelling and the resulting order can
 * vary with it.
 */
import { Country } from '#core/models/account/country';

/** ISO letters, ISO number (which is the id), telephone code, currency. */
const DATA = `
AF 4 93 AFN, AX 248 358 EUR, AL 8 355 ALL, DZ 12 213 DZD, AS 16 1684 USD, AD 20 376 EUR, AO 24 244 AOA, AI 660 1264 XCD,
AG 28 1268 XCD, AR 32 54 ARS, AM 51 374 AMD, AW 533 297 AWG, AU 36 61 AUD, AT 40 43 EUR, AZ 31 994 AZN, BS 44 1242 BSD,
BH 48 973 BHD, BD 50 880 BDT, BB 52 1246 BBD, BY 112 375 BYN, BE 56 32 EUR, BZ 84 501 BZD, BJ 204 229 XOF, BM 60 1441 BMD,
BT 64 975 BTN, BO 68 591 BOB, BQ 535 599 USD, BA 70 387 BAM, BW 72 267 BWP, BR 76 55 BRL, IO 86 246 USD, BN 96 673 BND,
BG 100 359 EUR, BF 854 226 XOF, BI 108 257 BIF, CV 132 238 CVE, KH 116 855 KHR, CM 120 237 XAF, CA 124 1 CAD, KY 136 1345 KYD,
CF 140 236 XAF, TD 148 235 XAF, CL 152 56 CLP, CN 156 86 CNY, CX 162 61 AUD, CC 166 61 AUD, CO 170 57 COP, KM 174 269 KMF,
CG 178 242 XAF, CD 180 243 CDF, CK 184 682 NZD, CR 188 506 CRC, CI 384 225 XOF, HR 191 385 EUR, CU 192 53 CUP, CW 531 599 XCG,
CY 196 357 EUR, CZ 203 420 CZK, DK 208 45 DKK, DJ 262 253 DJF, DM 212 1767 XCD, DO 214 1809 DOP, EC 218 593 USD, EG 818 20 EGP,
SV 222 503 USD, GQ 226 240 XAF, ER 232 291 ERN, EE 233 372 EUR, SZ 748 268 SZL, ET 231 251 ETB, FK 238 500 FKP, FO 234 298 DKK,
FJ 242 679 FJD, FI 246 358 EUR, FR 250 33 EUR, GF 254 594 EUR, PF 258 689 XPF, GA 266 241 XAF, GM 270 220 GMD, GE 268 995 GEL,
DE 276 49 EUR, GH 288 233 GHS, GI 292 350 GIP, GR 300 30 EUR, GL 304 299 DKK, GD 308 1473 XCD, GP 312 590 EUR, GU 316 1671 USD,
GT 320 502 GTQ, GG 831 44 GBP, GN 324 224 GNF, GW 624 245 XOF, GY 328 592 GYD, HT 332 509 HTG, VA 336 39 EUR, HN 340 504 HNL,
HK 344 852 HKD, HU 348 36 HUF, IS 352 354 ISK, IN 356 91 INR, ID 360 62 IDR, IR 364 98 IRR, IQ 368 964 IQD, IE 372 353 EUR,
IM 833 44 GBP, IL 376 972 ILS, IT 380 39 EUR, JM 388 1876 JMD, JP 392 81 JPY, JE 832 44 GBP, JO 400 962 JOD, KZ 398 7 KZT,
KE 404 254 KES, KI 296 686 AUD, KP 408 850 KPW, KR 410 82 KRW, KW 414 965 KWD, KG 417 996 KGS, LA 418 856 LAK, LV 428 371 EUR,
LB 422 961 LBP, LS 426 266 LSL, LR 430 231 LRD, LY 434 218 LYD, LI 438 423 CHF, LT 440 370 EUR, LU 442 352 EUR, MO 446 853 MOP,
MG 450 261 MGA, MW 454 265 MWK, MY 458 60 MYR, MV 462 960 MVR, ML 466 223 XOF, MT 470 356 EUR, MH 584 692 USD, MQ 474 596 EUR,
MR 478 222 MRU, MU 480 230 MUR, YT 175 262 EUR, MX 484 52 MXN, FM 583 691 USD, MD 498 373 MDL, MC 492 377 EUR, MN 496 976 MNT,
ME 499 382 EUR, MS 500 1664 XCD, MA 504 212 MAD, MZ 508 258 MZN, MM 104 95 MMK, NA 516 264 NAD, NR 520 674 AUD, NP 524 977 NPR,
NL 528 31 EUR, NC 540 687 XPF, NZ 554 64 NZD, NI 558 505 NIO, NE 562 227 XOF, NG 566 234 NGN, NU 570 683 NZD, NF 574 672 AUD,
MK 807 389 MKD, MP 580 1670 USD, NO 578 47 NOK, OM 512 968 OMR, PK 586 92 PKR, PW 585 680 USD, PS 275 970 ILS, PA 591 507 PAB,
PG 598 675 PGK, PY 600 595 PYG, PE 604 51 PEN, PH 608 63 PHP, PN 612 64 NZD, PL 616 48 PLN, PT 620 351 EUR, PR 630 1787 USD,
QA 634 974 QAR, RE 638 262 EUR, RO 642 40 RON, RU 643 7 RUB, RW 646 250 RWF, BL 652 590 EUR, SH 654 290 SHP, KN 659 1869 XCD,
LC 662 1758 XCD, MF 663 590 EUR, PM 666 508 EUR, VC 670 1784 XCD, WS 882 685 WST, SM 674 378 EUR, ST 678 239 STN, SA 682 966 SAR,
SN 686 221 XOF, RS 688 381 RSD, SC 690 248 SCR, SL 694 232 SLE, SG 702 65 SGD, SX 534 1721 XCG, SK 703 421 EUR, SI 705 386 EUR,
SB 90 677 SBD, SO 706 252 SOS, ZA 710 27 ZAR, SS 728 211 SSP, ES 724 34 EUR, LK 144 94 LKR, SD 729 249 SDG, SR 740 597 SRD,
SJ 744 47 NOK, SE 752 46 SEK, CH 756 41 CHF, SY 760 963 SYP, TW 158 886 TWD, TJ 762 992 TJS, TZ 834 255 TZS, TH 764 66 THB,
TL 626 670 USD, TG 768 228 XOF, TK 772 690 NZD, TO 776 676 TOP, TT 780 1868 TTD, TN 788 216 TND, TR 792 90 TRY, TM 795 993 TMT,
TC 796 1649 USD, TV 798 688 AUD, UG 800 256 UGX, UA 804 380 UAH, AE 784 971 AED, GB 826 44 GBP, US 840 1 USD, UY 858 598 UYU,
UZ 860 998 UZS, VU 548 678 VUV, VE 862 58 VES, VN 704 84 VND, VG 92 1284 USD, VI 850 1340 USD, WF 876 681 XPF, EH 732 212 MAD,
YE 887 967 YER, ZM 894 260 ZMW, ZW 716 263 ZWG`;

export interface CountryRecord {
  readonly id: string;
  readonly name: string;
  readonly iso_code: string;
  /**
   * Digits without a plus sign. Countries can share one, as CA and US share "1", so it does not
   * identify a country.
   */
  readonly phone_code: string;
  readonly currency: string;
}

const regions = new Intl.DisplayNames('en', { type: 'region' });
const currencies = new Intl.DisplayNames('en', { type: 'currency' });

/**
 * Order matters: the names are looked up first, because the sort needs them. A comma after the
 * last entry would produce an empty region code, for which `of` throws, and the module would fail
 * to load.
 */
export const COUNTRIES: readonly CountryRecord[] = DATA.split(',')
  .map((line) => {
    // `trim` drops the line break that precedes the first entry of each row. "AF 4 93 AFN" becomes
    // iso "AF", id "4", phone_code "93" and currency "AFN"; the parts must be separated by exactly
    // one space, or they shift.
    const [iso = '', id = '', phone_code = '', currency = ''] = line.trim().split(' ');
    return { id, name: regions.of(iso) ?? iso, iso_code: iso.toLowerCase(), phone_code, currency };
  })
  .sort((a, b) => a.name.localeCompare(b.name));

/**
 * The `Set` reduces the many countries with EUR to one entry. Sorting is by code, not by name, and
 * the object keeps that order when its keys are listed.
 */
export const CURRENCIES: Readonly<Record<string, string>> = Object.fromEntries(
  [...new Set(COUNTRIES.map(({ currency }) => currency))].sort().map((code) => [code, currencies.of(code) ?? code]),
);

/**
 * `hasOwn` keeps inherited names such as "toString" from passing as currencies. The check is
 * case-sensitive: "EUR" passes, "eur" does not.
 */
export const isCurrency = (code: string): boolean => Object.hasOwn(CURRENCIES, code);

/**
 * A country without an entry gives undefined at run time, although the type promises a list.
 */
export const STATES: Readonly<Record<string, readonly string[]>> = {
  [Country.AUSTRALIA]: [
    'Australian Capital Territory',
    'New South Wales',
    'Northern Territory',
    'Queensland',
    'South Australia',
    'Tasmania',
    'Victoria',
    'Western Australia',
  ],
  [Country.USA]: Country.USA_STATES,
};

export function countryOf(id: string): CountryRecord | undefined {
  // Ids are compared as text and carry no leading zeros: "4" finds Afghanistan, "004" finds
  // nothing.
  return COUNTRIES.find((country) => country.id === id);
}

export function currencySign(currency: string): string {
  // The narrow form gives "$" for AUD as well as for USD, so the sign alone does not tell
  // currencies apart. A code that is not three letters makes the constructor throw, so an empty
  // one must be kept out by the caller.
  const format = new Intl.NumberFormat('en', { style: 'currency', currency, currencyDisplay: 'narrowSymbol' });
  // The amount 0 is only there to have something to format; the sign is picked out of the parts by
  // type, wherever it stands.
  return format.formatToParts(0).find(({ type }) => type === 'currency')?.value ?? currency;
}
