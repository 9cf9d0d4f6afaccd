import { areaRight } from '@/pages/service/areaRights'

/** To keep the members and their groups. */
export const keepTeam = areaRight(
  'pages/application/virtual_team/virtual_team_home',
  'CDBH00033001',
  '您没有虚拟团队管理权限',
)
