export interface Region {
  /** Six digits of GB/T 2260. */
  code: string
  /** Its name and those of the regions around it, the widest first. */
  names: string[]
}

export interface RegionList {
  province_list: Record<string, string>
  city_list: Record<string, string>
  county_list: Record<string, string>
}

/** Levels that stand in the codes only: nobody says that a place lies in them. */
const unnamed = /^(县|省直辖县|自治区直辖县级行政区划)$/

/** A region as people write it: a city that is a province of its own is named once. */
export function nameRegion(code: string, names: readonly string[]): Region {
  return { code, names: names.filter((name, level) => name !== names[level - 1] && !unnamed.test(name)) }
}

export async function loadRegions(): Promise<RegionList> {
  return (await import('@vant/area-data')).areaList
}
