#pragma once
// The knobs of the mini-games, a set of their own with an entry for each pack. The last good answer
// of the server is kept; without one, the values in the code count.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"
#include "engine/scene/World.h"

namespace KVQ::Minigames {

class MinigamesKnobsManager {
 public:
  static constexpr std::string_view defaultKnobData =
      R"({"meta": {"versions": {"knobs": 0 } }, "data": {"knobs": {} } })";

  static inline Callback<void(const Json&)>& OnKnobsRecieved = PerWorld();
  // The answer in use; empty until it is first read.
  static inline std::string& rawKnobs = PerWorld();
  static inline bool& requestingEconData = PerWorld(false);

  // Both give what is known now, and ask the server for news.
  static Json GetKnobs();
  static std::string RetrieveRawKnobs();

  static void RequestEconData();
  static void OnEconDataRequestComplete(const Json& response);
};

}  // namespace KVQ::Minigames
