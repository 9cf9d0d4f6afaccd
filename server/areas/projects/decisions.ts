import { leaderOf, onLeaving, people, push, records, refuse, seedOnce, type Stored } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'

/** What is decided on: a project or node itself, or the closing of a node. */
export const itself = 1
export const closing = 2
export type Subject = typeof itself | typeof closing

/** One approver's part in a chain; they decide one after the other. */
export interface Step {
  /** The project or node. */
  item: number
  /** Its name, for messages. */
  name: string
  projectId: number
  subject: Subject
  step: number
  userId: number
  /** 0 pending, 1 agreed, 2 rejected, 3 not begun. */
  state: 0 | 1 | 2 | 3
  contente: string
  imgUlr: string
  /** Since when it has stood so. */
  time: string
}

export const steps = records<Step>('projectSteps')
export const revisions = records<{ item: number; userId: number; reason: string }>('projectRevisions')

/** Who decides on what, in their order. The company sets this up on its computers. */
type ChainName = 'project' | 'node' | 'closing'
const chains = records<{ comId: number; chain: ChainName; approvers: number[] }>('projectChains')

export const stepsOf = (item: number, subject: Subject) => steps.where({ item, subject })

/** How a decision went; nothing where nobody was asked. */
export function outcomeOf(item: number, subject: Subject): 'pending' | 'agreed' | 'rejected' | undefined {
  const states = stepsOf(item, subject).map(({ state }) => state)
  if (!states.length) return undefined
  if (states.includes(2)) return 'rejected'
  return states.every((state) => state === 1) ? 'agreed' : 'pending'
}

function call(step: Stored<Step>): void {
  steps.patch(step.id, { userId: step.userId, state: 0, time: stamp() })
  const what = step.subject === closing ? '的销项申请' : ''
  push(step.userId, { title: '项目', content: `${step.name}${what}等待您审批` })
}

/** Begins a chain, afresh after a rejection. Nobody decides on a wish of their own while others can. */
export function begin(
  { id, name, projectId }: { id: number; name: string; projectId: number },
  chain: ChainName,
  asker: number,
): void {
  const subject = chain === 'closing' ? closing : itself
  steps.removeWhere({ item: id, subject })
  const comId = people.get(asker)?.comId
  const administrator = people.find((person) => person.comId === comId && person.role === 'admin' && person.state !== 4)
  const named = (chains.find({ comId, chain })?.approvers ?? []).filter((userId) => people.get(userId)?.state === 0)
  const others = named.filter((userId) => userId !== asker)
  const approvers = others.length ? others : administrator ? [administrator.id] : named
  const [first] = approvers.map((userId, index) =>
    steps.add({
      item: id,
      name,
      projectId,
      subject,
      step: index + 1,
      userId,
      state: 3,
      contente: '',
      imgUlr: '',
      time: stamp(),
    }),
  )
  if (first) call(first)
}

/** An approver decides: the next one is asked, or the chain has ended. */
export function decide(
  id: number,
  userId: number,
  { agrees, contente, imgUlr }: { agrees: boolean } & Pick<Step, 'contente' | 'imgUlr'>,
): void {
  const step = steps.get(id)
  if (!step || step.userId !== userId || step.state !== 0) refuse('该审批已处理')
  steps.patch(id, { state: agrees ? 1 : 2, contente, imgUlr, time: stamp() })
  const { item, subject } = step
  const next = steps.find({ item, subject, step: step.step + 1 })
  if (!agrees) revisions.add({ item, userId, reason: contente })
  else if (next) call(next)
}

export function forgetDecisions(item: number): void {
  steps.removeWhere({ item })
  revisions.removeWhere({ item })
}

export const waitingFor = (userId: number) => steps.where({ userId, state: 0 }).toReversed()

onLeaving((person, successor = leaderOf(person)) => {
  if (!successor) return
  for (const step of steps.where({ userId: person.id })) {
    if (step.state === 0) call({ ...step, userId: successor.id })
    else if (step.state === 3) steps.patch(step.id, { userId: successor.id })
  }
})

seedOnce('projectChains', () => {
  const [yuanshan, chen, zhou] = [100001, 1, 2]
  chains.add({ comId: yuanshan, chain: 'project', approvers: [zhou, chen] })
  chains.add({ comId: yuanshan, chain: 'node', approvers: [zhou] })
  chains.add({ comId: yuanshan, chain: 'closing', approvers: [zhou] })
})
