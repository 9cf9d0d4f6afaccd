import { settings } from '@/app/settings'
import { pictureAddress } from '@/pages/service/pictures'

/** The picture of a contact, or the installation's own for those who have none. */
export const portraitOf = (avatar: string | undefined): string =>
  pictureAddress(avatar) || pictureAddress(settings.placeholderPortraitPicture)
