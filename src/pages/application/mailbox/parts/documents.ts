import type { DocumentEntry } from '@/pages/service/attachments'

/** Older mails keep only the beginning of a document's name; its address has the rest, after 13 digits of time. */
export function wholeName(document: DocumentEntry): DocumentEntry {
  const [, name] = /\/\d{13}([^/?#]+)$/.exec(document.fileUrl) ?? []
  return name && document.fileName.endsWith('...') ? { ...document, fileName: name } : document
}
