/*
 * Describes a file by its name, addresses, size, sharing and rotation, and lists the extensions
 * and media types that the app knows. An instance comes from a server record, from `pdf` for a
 * document made on request, or from `with` as a changed copy. All three go through the
 * constructor, which converts the listed fields and works out from the extension whether the file
 * is a photo.
 */
import { take } from '../record';

/** A file that is shared with clients, belongs to one, or can be downloaded. */
export class SharedDocument {
  static readonly API_REQUEST = 'shared_documents';

  static readonly DOCUMENT_TYPE: readonly string[] = [
    'doc',
    'docx',
    'ppt',
    'pptx',
    'pps',
    'ppsx',
    'odt',
    'xls',
    'xlsx',
    'txt',
    'rtf',
    'pdf',
  ];
  /**
   * Decides `isPhoto`. Entries must be lower case, because the extension is lowered before it is
   * looked up.
   */
  static readonly PHOTO_TYPE: readonly string[] = ['jpg', 'jpeg', 'png', 'gif'];
  /** Media types accepted for upload. */
  static readonly ACCESS_TYPE: readonly string[] = [
    'image/jpeg',
    'image/png',
    'image/gif',
    'application/pdf',
    'application/msword',
    'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
    'application/vnd.ms-powerpoint',
    'application/vnd.openxmlformats-officedocument.presentationml.presentation',
    'application/vnd.openxmlformats-officedocument.presentationml.slideshow',
    'application/vnd.oasis.opendocument.text',
    'application/vnd.ms-excel',
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    'text/plain',
    'application/rtf',
  ];
  /**
   * Keyed by extension in lower case, without a dot. Some extensions of the lists above have no
   * entry, such as "gif" and "odt", so a lookup can give undefined although the type says string.
   */
  static readonly MIME_TYPES: Readonly<Record<string, string>> = {
    txt: 'text/plain',
    docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
    doc: 'application/msword',
    pdf: 'application/pdf',
    jpg: 'image/jpeg',
    bmp: 'image/bmp',
    png: 'image/png',
    xls: 'application/vnd.ms-excel',
    xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    rtf: 'application/rtf',
    ppt: 'application/vnd.ms-powerpoint',
    pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  };

  /** What a save changes. */
  static readonly ROTATE_ACTION = 'rotate_action';

  /**
   * Four steps of 90 from `ROTATE_DEFAULT` reach `ROTATE_360`, which is the same position as 0.
   */
  static readonly DEGREE_ROTATION = 90;
  static readonly ROTATE_DEFAULT = 0;
  static readonly ROTATE_360 = 360;

  declare id: string;
  /** The name that is shown, with its extension. */
  declare public_filename: string;
  declare extension: string;
  /** The file's URL. */
  declare original_file: string;
  declare web_path: string;
  declare filesize: number;
  declare size: number;
  declare is_shared: boolean;
  declare shared_globally: boolean;
  declare isPhoto: boolean;
  declare web_date: string;
  declare uploaded_date: string;
  /** Degrees. */
  rotate: number = SharedDocument.ROTATE_DEFAULT;

  /** A PDF that the server makes on request, such as a receipt or a plan. */
  static pdf(public_filename: string, address: string): SharedDocument {
    // Both addresses are the same, as there is no separate web version. The extension is set here,
    // so the name isn't examined.
    return new SharedDocument({ public_filename, extension: 'pdf', original_file: address, web_path: address });
  }

  constructor(record?: object | null) {
    take<SharedDocument>(this, record, {
      filesize: 'decimal',
      size: 'decimal',
      is_shared: 'flag',
      shared_globally: 'flag',
      rotate: 'int',
      // Ignores any value passed for the field itself: "JPG" gives true, and a missing extension
      // becomes an empty text and gives false.
      isPhoto: (_, { extension }) => SharedDocument.PHOTO_TYPE.includes(String(extension ?? '').toLowerCase()),
    });
  }

  /** A changed copy. */
  with(changes: Partial<SharedDocument>): SharedDocument {
    // The changes go on after the constructor has run, so they are not converted and must already
    // have their final types. `isPhoto` keeps the value derived from the old extension unless it
    // is among the changes. The original stays as it was.
    return Object.assign(new SharedDocument(this), changes);
  }

  // No screen uses what follows.

  static readonly SHARE_ACTION = 'share_action';
  static readonly ROTATE_90 = 90;
  static readonly ROTATE_180 = 180;
  static readonly ROTATE_270 = 270;
}
