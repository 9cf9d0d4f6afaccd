/**
 * Where each area stands in the menus that the server sends: its id, which is also the key of its rights and its badge,
 * by group. Groups and entries show in this order. The ids never change, because roles keep them.
 */
const applicationsTab = {
  日常办公: {
    attendance: 1101,
    approvals: 1102,
    notices: 1103,
    signedNotices: 1104,
    reports: 1105,
    tasks: 1106,
    meetings: 1107,
    meetingSignatures: 1108,
    mail: 1109,
    targets: 1110,
    assessments: 1111,
    opinions: 1112,
  },
  出勤与位置: {
    attendanceStatistics: 1201,
    attendanceMonths: 1202,
    attendanceDates: 1203,
    ownTracks: 1204,
    livePositions: 1205,
    positionRecords: 1206,
    vehicles: 1207,
    batteryNotices: 1208,
  },
  客户与项目: {
    customers: 1301,
    customerProjects: 1302,
    projects: 1303,
    budgets: 1304,
    purchaseContracts: 1305,
    saleContracts: 1306,
  },
  采购与库存: { suppliers: 1401, commodities: 1402, stock: 1403, assets: 1404 },
  财务: { receivables: 1501, capital: 1502, taxes: 1503 },
  人事: { posts: 1601, recruiting: 1602, virtualTeam: 1603 },
  资料: { archive: 1701, sharedDisk: 1702 },
  企业服务: { university: 1901, officialSite: 1902, services: 1903, storefront: 1904 },
}
const mineTab = {
  我的: { friendsCircle: 2101, companyId: 2102, membership: 2103, mall: 2104, financeDirectory: 2105 },
}
// The app knows this one by its id.
const addressBook = { 成员申请: { memberApplications: 'CDBH00036' } }

type Keys<Tab> = { [Group in keyof Tab]: keyof Tab[Group] }[keyof Tab]
export type MenuKey = Keys<typeof applicationsTab> | Keys<typeof mineTab> | Keys<typeof addressBook>

interface MenuPlace {
  id: number | string
  /** 0 applications tab, 1 mine tab, 2 address book. */
  topflag: number
  /** Heading of the group that holds the entry. */
  group: string
}

/** In the order of the menus. */
export const menuPlaces = new Map(
  [applicationsTab, mineTab, addressBook].flatMap((tab, topflag) =>
    Object.entries(tab).flatMap(([group, entries]) =>
      Object.entries(entries).map(([key, id]) => [key as MenuKey, { id, topflag, group } as MenuPlace] as const),
    ),
  ),
)

/** The id of an area's entry, for its badge. */
export const menuId = (key: MenuKey): number | string => menuPlaces.get(key)!.id
