#pragma once
// Two saves of one player become one. The one in which more was done counts, whole: the higher
// level, then the more deeds, and only then the more that has befallen him; but none from before
// his level was set back. To it come, from the other one:
//
//   balances        what other devices have added, and what has an id and is missing (Ledger.h)
//   what has an id  purchases, links, awards, orders: goods that are missing are due, as Receipts
//                   tells; what is noted as had in either is had
//   collections     of each member the fuller one, as their features say (JoinedSetting.h)
//   choices         as he has made them last, see Choice there
//   e-mail address  if this one has none; but where he has signed in, each device keeps its own
//
// Joining again changes nothing. So it doesn't matter how often, in which order or how late saves
// meet, and whether an answer of the server got lost. A save is as WholePlayer::Save makes it.

#include "engine/data/Json.h"

#include <span>
#include <string_view>

class JoinedSave {
 public:
  // Of what he builds with, the two devices may have spent the same twice, and what was built on
  // the one that doesn't count is gone. So of those balances only gains come along.
  using Names = std::span<const std::string_view>;
  static Json Of(const Json& own, const Json& other, Names buildsWith = {});
  // Whether the other one counts. Of two equal ones both devices take the same.
  static bool IsBehind(const Json& own, const Json& other);
  // {device: {balance: amount}} that it has brought into this save, also with purchases that are
  // due, since he was told there the last time. So he can be told there, though another one was
  // first to join them.
  static constexpr std::string_view kBrought = "brought_by_device";
};
