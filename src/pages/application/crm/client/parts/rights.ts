import { areaRight } from '@/pages/service/areaRights'

export const writeProjects = areaRight(
  'pages/application/crm/client/client',
  'CDBH00013001',
  '您没有权限，请联系管理员',
)
