#pragma once
// The ids of what has been settled: awards received, links followed, payments honoured. Each counts
// once, however often it is told, and what is settled on one of his devices is on all. A list has a
// key of the settings, and forgets its oldest.
//
//   const SettledIds received("awards_received");
//   if (received.Add(award.id)) Give(award);

#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"

#include <algorithm>

template <class Keystash = Prefs>
class SettledIds {
 public:
  explicit SettledIds(std::string_view key, size_t most = 200) : key_(key), most_(most) {
    // What is enciphered goes with the save that counts.
    if constexpr (std::is_same_v<Keystash, Prefs>) JoinedSetting(key_, JoinedSetting::AllOfBoth);
  }

  bool Add(std::string_view id) const {  // false: it is there already
    if (Has(id)) return false;
    Keystash::SetJson(key_, All().AddLatest(id, most_));
    return true;
  }
  bool Has(std::string_view id) const { return std::ranges::count(All(), Json(id)) > 0; }
  void Forget(std::string_view id) const {
    Json ids = All();
    const auto found = std::ranges::find(ids, Json(id));
    if (ids.Remove(static_cast<size_t>(found - ids.begin()))) Keystash::SetJson(key_, ids);
  }
  Json All() const { return Keystash::GetJson(key_); }

 private:
  std::string key_;
  size_t most_;
};
