/*
 * Adds an entry to the shared disk, under the company of the person who saves it.
 */
import { endpoint, ok, personOf } from '../core/index.ts'
import { sharedDisk } from '../registers/disks.ts'

endpoint('savePublicDisc', (call) => {
  const { id: userId, comId } = personOf(call.text('userId'))
  // Stores 0 or 1 only: a sent 7 becomes 1.
  const flag = call.number('flag') === 0 ? 0 : 1
  sharedDisk.add({
    comId,
    pid: call.number('pid'),
    name: call.text('name'),
    flag,
    discUrl: call.text('discUrl'),
    userId,
  })
  return ok()
})
