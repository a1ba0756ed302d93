/*
 * Who is signed in, and everything that belongs to them: one way in, one way out. Subsystems take part through
 * their steps `login` and `loginEnd`.
 */
export {
  completeLogin,
  endLogin,
  erpToken,
  loginRefused,
  loginTurn,
  loseLogin,
  messagingToken,
  platformID,
  refreshUser,
  refuseLogin,
  startLogin,
} from './login'
export {
  $checkLogin,
  forThisLogin,
  keepUser,
  keepVerified,
  markOf,
  onLoginElsewhere,
  personal,
  thisLogin,
  token,
  userinfo,
  type UserInfo,
} from './person'
export {
  forgetUnsent,
  isOnlyTyped,
  removeOldUnsent,
  unsentFiles,
  unsentOf,
  unsentThings,
  waitingLike,
  writtenOf,
  type Unsent,
} from './unsent'
