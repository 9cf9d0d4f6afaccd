import { joinedPeople, sameId } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import type { CustomerDetailAnswer, CustomerFormField, CustomerFormState, CustomerModelField } from '../types'
import { pictureOf, sectionNames, takesOptions } from './attributes'

const filled = <Entry>(list: readonly Entry[] | undefined): Entry[] => [...(list ?? [])]
export const sections = (isOn: (place: number) => boolean): CustomerFormState['moreList'] =>
  sectionNames.map((name, place) => ({ name, checked: isOn(place) }))

/** The fields of a new customer; the picture, which every model begins with, isn't among them. */
export const freshFields = (model: readonly CustomerModelField[] | undefined): CustomerFormField[] =>
  filled(model)
    .slice(1)
    .map(({ id, num, name, type, required, filedList }) => ({ id, num, name, type, required, filedList, count: '' }))

/** A stored customer as the form holds it. The model tells the formats of dates, which the customer doesn't. */
export function storedForm(
  customer: CustomerDetailAnswer,
  model: readonly CustomerModelField[] | undefined,
): CustomerFormState {
  const [picture, ...fields] = filled(customer.customerMessage)
  // A form shows and stores one.
  const companyList = filled(customer.customerCompanyList).slice(0, 1)
  const [relation] = filled(customer.customerRelationList)
  const projects = filled(customer.projectList)
  const on = [companyList.length > 0, Boolean(relation), projects.length > 0]
  return {
    modelid: customer.modelId,
    imgUrl: pictureOf(picture?.value),
    modelList: fields.map(({ filedId, num, name, type, required, value, customerFileValue }) => {
      const contList = filled(customerFileValue)
      return {
        id: filedId,
        num,
        name,
        type,
        required,
        filedList: filled(model).find(({ id }) => String(id) === String(filedId))?.filedList,
        ...(takesOptions(type)
          ? { contList, count: contList.map((option) => option.name).join() }
          : { count: written(value) }),
      }
    }),
    companyList,
    customerelationUserName: written(relation?.relation),
    guanlianpeopelList: joinedPeople(relation?.concatUserId, relation?.concatUser),
    check_user_list: projects.map(({ id, projectName, projectRemark }) => {
      return { id, name: projectName, price: '', beizhu: projectRemark }
    }),
    genjinList: filled(customer.customerUserList).map(({ followId, userName, avatar }) => {
      return { id: followId, name: userName, avatar }
    }),
    moreList: sections((place) => on[place]!),
  }
}

/** A typed comma would part a value in two where values are joined: its full-width twin is sent. */
export const sendable = (text: string) => text.replaceAll(',', '，')

/** The customer's name. */
export const nameIn = (fields: readonly CustomerFormField[]): string =>
  fields.find(({ num }) => Number(num) === 1)?.count ?? ''

/** The values of a form on the present fields of its model, which may have changed since it was opened. */
export const inPlace = (typed: readonly CustomerFormField[], fields: readonly CustomerFormField[]) =>
  fields.map((field) => {
    const own = typed.find(({ id }) => sameId(id, field.id))
    return own ? { ...field, count: own.count, contList: own.contList ?? [] } : field
  })

/**
 * All values as one text, one piece for each attribute by its place: of a choice the option's id, of several "[3|9]".
 */
export function valueText(picture: string, fields: readonly CustomerFormField[]): string {
  const pieces = fields.map(({ type, count, contList = [] }) => {
    if (!takesOptions(type)) return sendable(count)
    // Where two people have each chosen another one, the words are those of the later.
    const chosen = Number(type) === 5 ? contList : contList.filter(({ name }) => count.includes(name))
    const ids = chosen.map(({ id }) => id)
    // What took several options before it took one keeps them until somebody chooses again.
    return Number(type) === 5 || ids.length > 1 ? (ids.length ? `[${ids.join('|')}]` : '') : String(ids[0] ?? '')
  })
  return [picture, ...pieces].join()
}
