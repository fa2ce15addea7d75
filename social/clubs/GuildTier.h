#pragma once
// The fifteen leagues in which clubs play, best first, and what they are called.

#include <string>

namespace KVQ::Social::Leagues {

// clang-format off
enum class GuildTier {
  Master_I = 1, Diamond_I, Platinum_I, Gold_I, Gold_II, Gold_III, Silver_I, Silver_II, Silver_III,
  Bronze_I, Bronze_II, Bronze_III, Bronze_IV, Bronze_V, Bronze_VI
};
// clang-format on

// A number that is no tier counts as the nearest that is one.
struct GuildTierLoc {
  static std::string GetLocalizedTier(int tier);  // "GOLD II"
  static std::string GetLocalizedTier(GuildTier tier) {
    return GetLocalizedTier(static_cast<int>(tier));
  }
  static std::string Name(int tier);  // "Gold_II"
};

}  // namespace KVQ::Social::Leagues
