import { Component, PipeTransform } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ClientInfo } from '../../core/session/client-info';
import { ZvDatePipe } from './date.pipe';
import { FmtNumberPipe, MoneyPipe, WeightPipe } from './number.pipes';
import { PIPES } from './pipes';
import { ConvertPlatformPipe, PackageSizePipe, PerPackagePipe, ReplacePlusPipe, SubstrPipe } from './text.pipes';

const byWeight = { base: { unit: 'g' } };
const byPiece = { base: { unit: 'pc' } };

it.each<[new () => PipeTransform, unknown[], unknown]>([
  [SubstrPipe, ['12345', 5], '12345'],
  [SubstrPipe, ['123456', 5], '12345...'],
  [SubstrPipe, [undefined, 5], undefined],
  [ReplacePlusPipe, ['a+b+c'], 'ab+c'],
  [ReplacePlusPipe, [undefined], ''],
  [MoneyPipe, [1234.5], 'US $1,234.50'],
  [MoneyPipe, [1234.5, true], '1,234.50'],
  [MoneyPipe, [undefined], undefined],
  [MoneyPipe, [NaN, false, true], undefined],
  [FmtNumberPipe, [12345.678], '12,345.678'],
  [WeightPipe, [1500], '1,500 g'],
  [ZvDatePipe, ['2024-03-05 10:20:30'], '2024-03-05'],
  [ZvDatePipe, ['2024-03-05 10:20:30', 'D/M/Y h:m:s'], '05/03/2024 00:00:00'],
  [ZvDatePipe, ['soon', 'D/M/Y'], 'soon'],
  [ZvDatePipe, [new Date(2024, 2, 5)], '2024-03-05'],
  [ZvDatePipe, [Date.UTC(2024, 2, 6, 7), 'Y/M/D'], '2024/03/05'],
  [ConvertPlatformPipe, ['IOSAPP'], 'Nur für Zorvani (IOS)'],
  [ConvertPlatformPipe, ['AllAPP'], 'Alle (APP)'],
  [ConvertPlatformPipe, ['unknown'], 'ALLE'],
  [PackageSizePipe, ['Size', 'jp', byWeight], '総重量'],
  [PackageSizePipe, ['Size', 'jp', byPiece], 'Size'],
  [PerPackagePipe, ['each', 'jp', byWeight], '(袋込み)'],
  [PerPackagePipe, ['each', 'de', byWeight], 'each'],
])('transforms with %o: %j', (type, args, result) => {
  const info = ClientInfo.instance;
  info.lang = 'de';
  info.langMap = { de: { 'Only for': 'Nur für', 'All (APP)': 'Alle (APP)', ALL: 'ALLE' } };
  const pipe = new type();
  expect(pipe.transform(...(args as [unknown]))).toBe(result);
});

@Component({
  imports: [PIPES],
  template: `
    <p [innerHTML]="name | keepHtml"></p>
    <p [innerHTML]="message | keepHtml: true"></p>
    <p [innerHTML]="'<b>{0}</b> left' | zvhtml: typed"></p>
  `,
})
class HtmlPage {
  name = '<b style="color: red" onclick="steal()">Bead</b>';
  message = 'Look: https://www.zorvani.test/?a=1&b=2 <a.lind@example.com>\r\nBye';
  typed = '<i>7</i>';
}

it('keepHtml separates the lines of lists and the cells of tables in a message', () => {
  const fixture = TestBed.createComponent(HtmlPage);
  fixture.componentInstance.message =
    'Sent:<ul><li>LX1DE</li><li>LX2DE</li></ul><table><tr><td>Wire</td><td>$3</td></tr></table>';
  fixture.detectChanges();
  const message: HTMLElement = fixture.nativeElement.querySelectorAll('p')[1];
  expect(message.innerHTML).toBe('Sent:<br>LX1DE<br>LX2DE<br>Wire<br>$3');
});

it('keepHtml and zvhtml keep safe markup, and escape plain texts', () => {
  const fixture = TestBed.createComponent(HtmlPage);
  fixture.detectChanges();
  const [name, message, translated]: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('p')];
  expect(name.innerHTML).toBe('<b style="color: red">Bead</b>');

  const link = message.querySelector('a')!;
  expect([link.dataset['url'], link.textContent]).toEqual(Array(2).fill('https://www.zorvani.test/?a=1&b=2'));
  expect(message.textContent).toBe('Look:\u00a0https://www.zorvani.test/?a=1&b=2\u00a0<a.lind@example.com>Bye');
  expect(message.querySelectorAll('b, br')).toHaveLength(1);

  fixture.componentInstance.message = '<p>Tom &amp; Ann,<br/>see <a href="https://www.zorvani.test/1">this</a></p>';
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
  expect(message.textContent).toBe('Tom\u00a0&\u00a0Ann,see\u00a0https://www.zorvani.test/1\u00a0this');

  expect(translated.innerHTML).toBe('<b>&lt;i&gt;7&lt;/i&gt;</b> left');
  const shown = translated.firstChild;
  fixture.detectChanges();
  expect(translated.firstChild).toBe(shown);
  ClientInfo.instance.lang = 'de';
  ClientInfo.instance.langMap = { de: { '<b>{0}</b> left': 'noch <b>{0}</b>' } };
  fixture.detectChanges();
  expect(translated.textContent).toBe('noch <i>7</i>');
  // no text if an argument is missing
  fixture.componentInstance.typed = '';
  fixture.detectChanges();
  expect(translated.textContent).toBe('');
});
