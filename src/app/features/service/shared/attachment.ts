import { TicketAttachment } from '../../../core/records/ticket';

/** The language sites in the order in which the shop names their addresses. */
const SITES = ['En', 'De', 'Fr', 'Ru', 'Es', 'Jp', 'It'];

const WORD = 'application/vnd.openxmlformats-officedocument';
const TYPES = new Map(
  Object.entries({
    pdf: 'application/pdf',
    rar: 'application/zip',
    zip: 'application/zip',
    doc: 'application/msword',
    docx: `${WORD}.wordprocessingml.document`,
    xls: 'application/vnd.ms-excel',
    xlsx: `${WORD}.spreadsheetml.sheet`,
    ppt: 'application/vnd.ms-powerpoint',
    pptx: `${WORD}.presentationml.presentation`,
    mp4: 'video/mp4',
    bmp: 'image/bmp',
    tif: 'image/tiff',
    tiff: 'image/tiff',
    webp: 'image/webp',
    txt: 'text/plain',
    png: 'image/png',
    jpg: 'image/jpeg',
    jpeg: 'image/jpeg',
    gif: 'image/gif',
  }),
);

/** What the conversation shows as a picture; everything else is a file to download. */
export const isImgFile = (fileName: string | null | undefined): boolean => /\.(jpe?g|png|gif)$/i.test(fileName ?? '');

const getFileExtension = (fileName: string | null | undefined): string =>
  (/\.([^.]*)$/.exec(fileName ?? '')?.[1] ?? '').toLowerCase();

export const getMimeTypeByExt = (fileName: string | null | undefined): string =>
  TYPES.get(getFileExtension(fileName)) ?? 'application/octet-stream';

/** Empty when the shop named no site for the file. */
export function getTicketAttachmentUrl(
  { id, lang }: Pick<TicketAttachment, 'id' | 'lang'>,
  sites: string[] | null | undefined,
  customerId: number | undefined,
): string {
  const site = sites?.[SITES.indexOf(lang)];
  return site ? `${site}customer/downTicket.do?id=${encodeURIComponent(id)}&customerId=${customerId}` : '';
}
