import { Pipe, PipeTransform } from '@angular/core';
import { nameHtml, Text } from '../../format/markup';
import { plainText } from '../../format/plain-text';
import { serverHtml } from '../../format/server-html';

/** Shows a name or title: `<span [innerHTML]="client.name | name"></span>`. */
@Pipe({ name: 'name' })
export class NamePipe implements PipeTransform {
  transform(name: Text | null | undefined): string {
    return nameHtml(name).toString();
  }
}

/** Shows a text that the server words with markup: `<p [innerHTML]="answer.message | server"></p>`. */
@Pipe({ name: 'server' })
export class ServerPipe implements PipeTransform {
  transform(text: Text | null | undefined): string {
    return serverHtml(text).toString();
  }
}

/** A name or title as plain text: `[attr.aria-label]="client.name | plain"`. */
@Pipe({ name: 'plain' })
export class PlainPipe implements PipeTransform {
  readonly transform = plainText;
}
