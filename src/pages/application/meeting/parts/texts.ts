import { showDate } from '@/components/form/dateTexts'
import { written } from '@/pages/service/texts'

/** A day and a time, which records write with and without leading zeros. */
export const shownTime = (text: string | undefined): string => showDate(text, 'datetime') || written(text)

export const shownPeople = (names: string | undefined): string => written(names).replaceAll(',', '、')
