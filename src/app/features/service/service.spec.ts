import { TestBed } from '@angular/core/testing';
import { FileUpload } from '../../core/files/file-upload';
import { TicketReply } from '../../core/records/ticket';
import { ClientInfo } from '../../core/session/client-info';
import { PhotoUploads } from '../../shared/camera/photo-uploads';
import { Drafts } from './drafts.service';
import { removeDelivered, Reply } from './message-detail/reply';
import { getMimeTypeByExt, getTicketAttachmentUrl, isImgFile } from './shared/attachment';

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

it('removes text and photos from a reply that arrived although the response was lost', () => {
  const message = (id: number, body: string | null, ...files: string[]) =>
    ({ id, replyType: 'Customer', body, attachments: files.map((fileName) => ({ fileName })) }) as TicketReply;
  const photos = new PhotoUploads('', () => 5, vi.fn());
  photos.entries = ['a.jpg', 'b.jpg'].map((fileName) => ({ dataUrl: '', fileName, imgName: fileName }));
  const reply: Reply = { text: 'Thank you! ', photos, sent: [], knownMessageIds: new Set([1]) };

  removeDelivered(reply, [message(1, 'Thank you!'), message(2, null, 'b.jpg')]);
  expect([reply.text, photos.entries.map(({ fileName }) => fileName)]).toEqual(['Thank you! ', ['a.jpg']]);
  reply.knownMessageIds = new Set([1, 2]);
  removeDelivered(reply, [message(1, 'Thank you!'), message(3, 'Thank\u00a0you!')]);
  expect(reply.text).toBe('');
});
