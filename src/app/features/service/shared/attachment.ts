import { TicketAttachment } from '../../../core/records/ticket';

/** Order in which the server lists the URLs of the shop's web sites. */
const SITE_LANGUAGES = ['En', 'De', 'Fr', 'Ru', 'Es', 'Jp', 'It'];

const OPEN_XML = 'application/vnd.openxmlformats-officedocument';
const MIME_TYPES = new Map(
  Object.entries({
    pdf: 'application/pdf',
    rar: 'application/zip',
    zip: 'application/zip',
    doc: 'application/msword',
    docx: `${OPEN_XML}.wordprocessingml.document`,
    xls: 'application/vnd.ms-excel',
    xlsx: `${OPEN_XML}.spreadsheetml.sheet`,
    ppt: 'application/vnd.ms-powerpoint',
    pptx: `${OPEN_XML}.presentationml.presentation`,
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

/** Whether to show the file as a picture, not as a download. */
export const isImgFile = (fileName: string | null | undefined): boolean => /\.(jpe?g|png|gif)$/i.test(fileName ?? '');

const getFileExtension = (fileName: string | null | undefined): string =>
  (/\.([^.]*)$/.exec(fileName ?? '')?.[1] ?? '').toLowerCase();

export const getMimeTypeByExt = (fileName: string | null | undefined): string =>
  MIME_TYPES.get(getFileExtension(fileName)) ?? 'application/octet-stream';

/**
 * Returns the download URL, or an empty text if the server has sent no site for the file's language.
 * @param sites URLs of the shop's web sites, in the order of `SITE_LANGUAGES`
 */
export function getTicketAttachmentUrl(
  { id, lang }: Pick<TicketAttachment, 'id' | 'lang'>,
  sites: string[] | null | undefined,
  customerId: number | undefined,
): string {
  const site = sites?.[SITE_LANGUAGES.indexOf(lang)];
  return site ? `${site}customer/downTicket.do?id=${encodeURIComponent(id)}&customerId=${customerId}` : '';
}
