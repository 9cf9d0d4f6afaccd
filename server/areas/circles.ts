/** Community circles: what stands in registers/circles.ts also shows in the friends' circle. */
import './circles/circles.ts'
import './circles/members.ts'
