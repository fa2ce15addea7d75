#pragma once
// The prize for how something ends that is open until then, as a contest. A clock that was ahead
// may have ended it before, and paid how the player stood then. It goes on all the same, and its
// end pays what is missing:
//
//   WonPrize prize{.once = RunResult::Once(run)};  // in Owes()
//   ...
//   return RunResult::StillDue(prize);

#include <string>
#include <string_view>

struct WonPrize;

struct RunResult {
  static std::string Once(std::string_view run);  // of an event, by WGEventHandler::run
  // Without what was had by the same `once`, or came along from another device and waits.
  static WonPrize StillDue(WonPrize prize);
};
