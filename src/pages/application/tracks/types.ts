import type { Id } from '@/pages/service/people'

/** Somebody whose locator answers now. */
export interface OnlinePerson {
  userId: Id
  name: string
  avatar: string
  simplename?: string
  lat: number | string
  lng: number | string
  /** The address. */
  position: string
  /** A marker of its own for the map; mostly empty. */
  mapImage: string
}

/** Somebody whose locator has lost its link, or who carries none. */
export interface UnseenPerson {
  userId: Id
  name: string
  avatar: string
  /** The last known address. */
  position?: string
  simplename: string
}

/** A day of the user's own, as their summary tells it. */
export interface DaySummary {
  avatar: string
  name: string
  tragectoryTime: string
  meter: string
  stopTime: string
  /** "0" or "轨迹完整" for a complete track, else what is wrong with it. */
  warning: number | string
}

/** A colleague's day, as the staff's list tells it. */
export interface DayStatus {
  userId: Id
  name: string
  avatar: string
  describe: string
  warning: string
}

export interface TrajectoryPoint {
  lat: number | string
  lng: number | string
  /** The address; null leaves it to the phone to look it up. */
  position?: string | null
  /** Milliseconds, or a text such as "2026-03-05 09:30:00". */
  time?: number | string | null
  /** The number 1: the locator's link was lost here. */
  line?: unknown
  /** What follows the time of a point where the link was lost. */
  uLtip?: string | null
  tm?: string | null
  /** How long the stay was; only stops have one. */
  stoptime?: string | null
}

export interface DayTrajectory {
  /** As in the summary; missing where the day has no track, and with some servers where it has one. */
  warning: number | string | null | undefined
  describe: string
  avatar: string
  name: string
  list: TrajectoryPoint[] | undefined
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    getUserTrackAll: {
      sent: { comId: Id; userId?: Id }
      result: {
        /** How many are online, lost, and without positioning. */
        lSzie: number
        UlSzie: number
        UinSzie: number
        list0: OnlinePerson[] | undefined
        list1: UnseenPerson[] | undefined
        list2: UnseenPerson[] | undefined
      }
    }
    /** `electricity` is a percentage; -1, 0 or nothing where the user carries no locator. */
    getUserTryUser: {
      sent: { userId: Id }
      result: { allUser: DaySummary[] | undefined; electricity: number | string; onlineName: string }
    }
    /** `flag` 0 normal tracks, 1 incomplete ones, 2 none, 3 everybody. */
    getUserTryList: { sent: { time: string; comId: Id; userId: Id; flag: number }; result: DayStatus[] }
    getUserTrajectory: { sent: { userId: Id; time: string }; result: DayTrajectory | undefined }
    carinfoTrajectoryList: {
      sent: { equipmentId: Id; searchTime: string; useUserId: Id }
      result: DayTrajectory | undefined
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** A person's day by `userId`; a vehicle's by `carId`, which may be empty, with its last known position. */
    'pages/application/user_map': {
      userId?: Id
      time?: string
      carId?: Id
      useUserId?: Id
      carEndlat?: number | string
      carEndlng?: number | string
      carEndaddr?: string
      userName?: string
      carimgUrl?: string
    }
  }
}
