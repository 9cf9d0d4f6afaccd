import { differs, withOthersChanges } from '@/pages/service/changes'
import { written } from '@/pages/service/texts'
import type { CustomerDetailAnswer, CustomerFormField, CustomerFormState, CustomerModelField } from '../types'
import { pictureOf, sectionNames, takesOptions } from './attributes'

const filled = <Entry>(list: readonly Entry[] | '' | null | undefined): Entry[] => [...(list || [])]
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
): Partial<CustomerFormState> {
  const [picture, ...fields] = filled(customer.customerMessage)
  const companyList = filled(customer.customerCompanyList)
  const [relation] = filled(customer.customerRelationList)
  const projects = filled(customer.projectList)
  const colleagueNames = (relation?.concatUser ?? '').split(',')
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
    guanlianpeopelList: written(relation?.concatUserId)
      .split(',')
      .filter(Boolean)
      .map((id, place) => ({ id, name: colleagueNames[place] ?? '' })),
    check_user_list: projects.map(({ id, projectName, projectRemark }) => {
      return { id, name: projectName, price: '', beizhu: projectRemark }
    }),
    genjinList: filled(customer.customerUserList).map(({ followId, userName, avatar }) => {
      return { id: followId, name: userName, avatar }
    }),
    moreList: sections((place) => on[place]!),
  }
}

/**
 * What was changed in the form since it was `loaded`, on top of what the server has `now`: the model may have changed its
 * attributes or their order meanwhile, too.
 */
export function changedForm(
  form: CustomerFormState,
  loaded: Partial<CustomerFormState>,
  now: Partial<CustomerFormState>,
): CustomerFormState {
  const modelList = (now.modelList ?? []).map((field) => {
    const [typed, start] = [form, loaded].map((state) =>
      state.modelList?.find(({ id }) => String(id) === String(field.id)),
    )
    if (!typed || (typed.count === start?.count && !differs(typed.contList, start.contList))) return field
    return { ...field, count: typed.count, ...(typed.contList && { contList: typed.contList }) }
  })
  const merged = withOthersChanges(form, loaded, now)
  // A customer has one company: the one that was chosen last.
  return { ...merged, modelList, companyList: merged.companyList.slice(-1) }
}

/** A typed comma would part a value in two where values are joined: its full-width twin is sent. */
const sendable = (text: string) => text.replaceAll(',', '，')

/** What tells a customer from others. */
export function namedBy(fields: readonly CustomerFormField[]): { name: string; phone: string } {
  const [name = '', phone = ''] = [1, 2].map((num) => fields.find((field) => Number(field.num) === num)?.count)
  return { name: sendable(name), phone: sendable(phone) }
}

/**
 * All values as one text, one piece for each attribute by its place: of a choice the option's id, of several "[3|9]".
 */
export function valueText(picture: string, fields: readonly CustomerFormField[]): string {
  const pieces = fields.map(({ type, count, contList = [] }) => {
    const ids = contList.map(({ id }) => id)
    if (Number(type) === 5) return ids.length ? `[${ids.join('|')}]` : ''
    return Number(type) === 4 ? String(ids[0] ?? '') : sendable(count)
  })
  return [picture, ...pieces].join()
}
