/*
 * Describes the maps of staff movements and the car pages. The car's details occur three times: by
 * id, with a tap on top, and in `staff`, which index.ts hands out apart from allPlaces.
 */
import type { AreaPlaces } from './index'

const application = 'pages/application'

export default {
  pages: [
    { route: `${application}/user_map`, values: { userId: 2 } },
    { route: `${application}/car/car_details`, values: { id: 3 } },
    { route: `${application}/car/add_car`, values: { carInfoId: 3 } },
  ],
  opened: [
    { route: `${application}/user_map`, values: { userId: 2 }, taps: ['文本', '历史轨迹'] },
    { route: `${application}/user_locus`, taps: ['在线员工'] },
    { route: `${application}/user_trail`, taps: ['全部成员'] },
    { route: `${application}/car/car_position`, taps: ['新增'] },
    { route: `${application}/car/car_details`, values: { id: 3 }, taps: ['添加'] },
  ],
  staff: [{ route: `${application}/car/car_details`, values: { id: 3 } }],
} satisfies AreaPlaces
