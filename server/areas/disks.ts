import {
  colleaguesOf,
  endpoint,
  gone,
  menuEntry,
  ok,
  pageOf,
  people,
  personOf,
  refuse,
  type Stored,
} from '../core/index.ts'
import { archive, type DiskEntry, keepsArchive, seesInArchive, sharedDisk } from '../registers/disks.ts'

/** The company's two disks: the archive, which its administrators keep, and the one that everybody fills. */

menuEntry('archive', {
  name: '档案管理',
  icon: 'archive',
  requestAddr: '/pages/application/crm/contract/networkdisk',
})
menuEntry('sharedDisk', {
  name: '共享网盘',
  icon: 'folder-sync',
  requestAddr: '/pages/application/crm/contract/gongxiang_disk',
})

const perPage = 20

function page(entries: Stored<DiskEntry>[], number: number, withAddresses: (text: string) => string) {
  const { rows, pages } = pageOf(entries, number, perPage)
  return {
    rows: rows.map(({ id, name, flag, discUrl }) => ({ id, name, flag, discUrl: withAddresses(discUrl) })),
    pages,
  }
}

endpoint('discList', (call) => {
  const person = personOf(call.text('userId'))
  const folder = call.number('discId')
  if (!seesInArchive(person, folder)) gone('该文件夹不存在')
  const seen = archive
    .inFolder(person.comId, folder, call.text('condition'))
    .filter(({ id }) => seesInArchive(person, id))
  const { rows, pages } = page(seen, call.number('pageNum'), (text) => call.withAddresses(text))
  return { flag: String(keepsArchive(person)), rows, pages }
})

endpoint('publicdiscLIst', (call) => {
  const [comId, folder] = [call.number('comid'), call.number('discId')]
  if (folder && !sharedDisk.find(comId, folder)) gone('该文件夹不存在')
  const entries = sharedDisk.inFolder(comId, folder, call.text('condition'))
  return ok({ discListNew: page(entries, call.number('pageNum'), (text) => call.withAddresses(text)) })
})

for (const [name, disk] of [
  ['saveDisc', archive],
  ['savePublicDisc', sharedDisk],
] as const) {
  endpoint(name, (call) => {
    const person = personOf(call.text('userId'))
    if (disk === archive && !keepsArchive(person)) refuse('只有管理员可以添加档案')
    disk.add({
      comId: person.comId,
      pid: call.number('pid'),
      name: call.text('name'),
      flag: call.number('flag') === 0 ? 0 : 1,
      discUrl: call.text('discUrl'),
      userId: person.id,
    })
    return ok()
  })
}

// Answers a plain word, whatever the reason of a refusal.
endpoint('setingDiscLock', (call) => {
  const person = people.get(call.number('userId'))
  const entry = person && keepsArchive(person) && archive.find(person.comId, call.number('dictId'))
  if (!entry) return 'ERROR'
  const chosen = new Set(call.list('userS'))
  const seenBy = colleaguesOf(person.comId).flatMap(({ id }) => (chosen.has(String(id)) ? id : []))
  if (seenBy.length < chosen.size) return 'ERROR'
  archive.entries.patch(entry.id, { seenBy })
  return 'SUCCESS'
})
