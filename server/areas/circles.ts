/** Community circles. What their register holds also shows in the friends' circle. */
import './circles/circles.ts'
import './circles/enterprises.ts'
import './circles/members.ts'
import './circles/posts.ts'
import './circles/seeds.ts'
