/*
 * Describes the network disk for index.ts; one archive entry starts and ends on the same route,
 * its tap leading from that page to itself.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/crm/contract'
const archive = `${area}/networkdisk`

export default {
  pages: [{ route: `${area}/setpeople_disk`, values: { id: 1, type: 0 } }],
  opened: [
    { route: archive, from: { route: archive }, taps: ['展会资料'] },
    { route: archive, taps: ['新增'] },
    { route: archive, taps: ['新增', '新建文件夹'] },
  ],
  staff: [{ route: archive }, { route: `${area}/adm_disk` }],
} satisfies AreaPlaces
