/** What a punch of today is measured against. */
export interface CheckInRule {
  /** Radius in metres around the plan's point; a punch must lie nearer than that. */
  meter: number | string
  postionlng: number | string
  positionlat: number | string
  /** 1: an out-of-range punch goes to the leader for review. */
  flag: number | string
}

/** 1 morning start, 2 morning end, 3 afternoon start, 4 afternoon end. */
export type SlotNumber = 1 | 2 | 3 | 4

/** One punch that is due on a day. */
export interface PunchSlot {
  dayLogo: string
  id: number | string
  /** When it is due, "hh:mm". */
  time: string
  /** When it was made, as the server recorded it. */
  hour: string
  /** Sign-in slots: "0" not made, "1" in time, "2" late. */
  signin: string
  /** Sign-out slots: "0" not made, "1" in time, "2" early. */
  signback: string
  /** The text "0" for a punch outside the radius; the number 0 is none. */
  ranges: unknown
  /** Reviews that wait for the leader. */
  rangCount: number
  /** The reason given with the punch. */
  describestr: string
  /** Addresses joined by ",". */
  imgurl: string
  rangContent: string
  rangImgUrl: string
  /** Why the leader refused; only some servers tell. */
  leaderContent?: string
}

/** An out-of-range punch that waits for the leader's decision. */
export interface PunchReviewItem {
  id: number | string
  attentanceId: number | string
  userAvatar: string
  userUserName: string
  creTime: string
  address: string
  userContent: string
  userImgUrl: string
}

/** A punch of a past or present day in the statistics. */
export interface DayPunchRecord {
  time: string
  signin: number | string
  signback: number | string
  ranges: number | string
  hour: string
  describe: string
}

/** Counts by status: how often in a month. */
export interface StatusCounts {
  normalAttendanceCount: number
  lateAttendanceCount: number
  leaveAttendaceCount: number
  notSignOutCount: number
  notSignInCount: number
  rangesCount: number
}

export interface TeamMonthCount extends StatusCounts {
  name: string
  userId: number | string
}

export interface MonthAttendanceCount extends StatusCounts {
  /** Days attended, and days due. */
  normalCount: number
  dayCount: number
}

/** One punch, made or missing, in the list behind a count. */
export interface StatusRecord {
  id: number | string
  name: string
  avatar: string
  /** "yyyy-MM-dd" */
  date: string
  /** Which punch of the day, such as "上午上班". */
  slot: string
  time: string
  /** Empty where no punch was made. */
  hour: string
  describe: string
}

/** How many punches a day has: 0 none, 1 two (first and last slot), 2 four. */
export type PunchCount = 0 | 1 | 2

/** One weekday of a plan as the server keeps it. */
export interface PlanDayRecord {
  /** 1 Monday to 7 Sunday; 8 the default. */
  weekDay: number
  workCount: PunchCount
  gotoworktime: string
  morcommutetime: string
  /** The server's name lacks the "k" of `PlanPunchTimes`. */
  gooffwortime: string
  aftercommutetime: string
}

/** An attendance plan as the server answers it; its lists are joined by ",". */
export interface AttendancePlan {
  id: number | string
  name: string
  lat: number | string
  lng: number | string
  meter: number | string
  userIdList: string
  userNameList: string
  userAvatarList: string
  /** Dates with punches beside the week's order, and dates without. */
  modifyDate: string
  nomodifyDate: string
  /** 1: statutory holidays are days off. */
  code: number | string
}

/** The times of a day in the plan editor; "00" where none was chosen yet. */
export interface PlanPunchTimes {
  gotoworktime: string
  morcommutetime: string
  gooffworktime: string
  aftercommutetime: string
}

/** One row of the editor's work days: Monday to Sunday, then the default. */
export interface PlanDayEntry {
  value: string | number
  rule: PunchCount
  name: string
  checked: boolean
  timeList: PlanPunchTimes | []
}

export interface PlanSpecialDate {
  /** Only tells the rows apart. */
  id: number
  date: string
}

/** The plan being edited, kept under `attencedayList` while its pages are open. */
export interface PlanEditorState {
  rule?: PunchCount
  workday?: string
  morentime?: PlanPunchTimes
  code?: 0 | 1
  dayList?: PlanDayEntry[]
  dayTime?: PlanSpecialDate[]
  nodayTime?: PlanSpecialDate[]
}

/** A day of the week as a saved plan sends it. */
export interface PlanWeekTimeEntry {
  week: string | number
  attentanceCountVa: PunchCount
  gotoworkVa?: string
  morcommuteVa?: string
  gooffworVa?: string
  aftercommuVa?: string
}

/** A day that the calendar marks with a short text. */
export interface SpecialDayMark {
  date: string
  info: string
}
