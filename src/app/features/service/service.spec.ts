import { TestBed } from '@angular/core/testing';
import { FileUpload } from '../../core/files/file-upload';
import { ClientInfo } from '../../core/session/client-info';
import { PhotoUploads } from '../../shared/camera/photo-uploads';
import { Drafts } from './drafts.service';
import { getMimeTypeByExt, getTicketAttachmentUrl, isImgFile } from './shared/attachment';
import { isSameText } from './shared/is-same-text';

it.each([
  ['SCAN.JPG', true, 'image/jpeg'],
  ['scan.webp', false, 'image/webp'],
  ['offer.final.docx', false, 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['archive.rar', false, 'application/zip'],
  ['pdf', false, 'application/octet-stream'],
  ['x.constructor', false, 'application/octet-stream'],
  [null, false, 'application/octet-stream'],
])('detects whether %s is a picture, and its MIME type', (name, isPicture, type) => {
  expect([isImgFile(name), getMimeTypeByExt(name)]).toEqual([isPicture, type]);
});

it.each([
  ['De', ['en/', 'https://de.zorvani.test/'], 'https://de.zorvani.test/customer/downTicket.do?id=5&customerId=7'],
  ['de', ['en/', 'de/'], ''],
  ['It', ['en/', 'de/'], ''],
  ['En', undefined, ''],
])('returns the download URL of an attachment for the site language "%s"', (lang, sites, url) => {
  expect(getTicketAttachmentUrl({ id: 5, lang }, sites, 7)).toBe(url);
});

it.each([
  ["They don't fit.\r\n<b>Sorry</b> <3", true],
  ['They don&#39;t fit.<br>&lt;b&gt;Sorry&lt;/b&gt; &lt;3', true],
  ['They fit.', false],
  [null, false],
])('compares a sent text with the message %j', (html, isSame) => {
  expect(isSameText(html, "They don't fit.\n<b>Sorry</b> <3 ")).toBe(isSame);
});

describe('Drafts', () => {
  const signIn = (id?: number) => {
    ClientInfo.instance.customer = id ? { id, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' } : undefined;
  };
  const openDraft = () => TestBed.inject(Drafts).open('contact', () => ({ text: '' }));

  it('keeps the draft of a visitor who signs in, and shows it to no other customer', () => {
    openDraft().text = 'Do you ship looms?';
    signIn(7);
    expect(openDraft().text).toBe('Do you ship looms?');
    signIn();
    expect(openDraft().text).toBe('');
    signIn(8);
    expect(openDraft().text).toBe('');
    signIn(7);
    expect(TestBed.inject(Drafts).remove(openDraft())).toBe(true);
    expect(openDraft().text).toBe('');
  });

  it('does not replace the draft of a customer by one written before they signed in', () => {
    signIn(7);
    openDraft().text = 'mine';
    signIn();
    openDraft().text = 'written as a visitor';
    signIn(7);
    expect(openDraft().text).toBe('mine');
  });
});

describe('PhotoUploads', () => {
  const [first, second] = [{ dataUrl: 'data:,1' }, { dataUrl: 'data:,2' }];
  let failed: unknown[];
  let photos: PhotoUploads;

  beforeEach(() => {
    failed = [];
    photos = new PhotoUploads(
      'ticket/upload?fileName=',
      () => 5,
      (photo) => failed.push(photo),
    );
  });

  it('keeps a photo that failed to upload and uploads it again', async () => {
    const upload = vi.spyOn(FileUpload, 'uploadFile').mockResolvedValue({ success: true, response: 'a' });
    upload.mockResolvedValueOnce({ success: true, response: '' });
    expect(await photos.add([{ ...first }, { ...second }])).toBe(1);
    expect([failed.length, photos.uploaded.length, photos.isUploading]).toEqual([1, 1, false]);
    expect(await photos.retryFailed()).toBe(true);
    expect(upload).toHaveBeenCalledTimes(3);
  });

  it('drops a photo that was removed during its upload', async () => {
    vi.spyOn(FileUpload, 'uploadFile').mockImplementation(async () => {
      photos.remove(photos.entries[0]);
      return { success: true, response: 'a' };
    });
    await photos.add([{ ...first }]);
    expect([photos.uploaded, failed]).toEqual([[], []]);
  });
});
