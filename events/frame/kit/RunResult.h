#pragma once
// The prize for how a run ends, where that is open until then, as in a contest. A clock that was
// ahead may have ended it before, and paid how the player stood then. The run goes on all the same,
// and its end pays what is missing:
//
//   return RunResult::StillDue(run, prize);  // in Owes()

#include <string>
#include <string_view>

struct WonPrize;

struct RunResult {
  static std::string Once(std::string_view run);  // WonPrize::once, by WGEventHandler::run
  static WonPrize StillDue(std::string_view run, WonPrize prize);
};
