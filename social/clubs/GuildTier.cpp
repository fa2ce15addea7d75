/*
 * Turns a tier number into its name and its localized title. Tier 5 is the fifth entry, "Gold_II";
 * the part before the underscore becomes the key "gold_upper" with "GOLD" as the default, and the
 * numeral is appended untranslated.
 */
#include "social/clubs/GuildTier.h"

#include "common/Localization.h"
#include "engine/data/Text.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

// Must keep the order of GuildTier, since the number less one is the index.
static constexpr std::string_view kNames[] = {"Master_I",   "Diamond_I", "Platinum_I", "Gold_I",
                                              "Gold_II",    "Gold_III",  "Silver_I",   "Silver_II",
                                              "Silver_III", "Bronze_I",  "Bronze_II",  "Bronze_III",
                                              "Bronze_IV",  "Bronze_V",  "Bronze_VI"};

std::string GuildTierLoc::Name(int tier) {
  return std::string(kNames[std::clamp<int>(tier, 1, std::size(kNames)) - 1]);
}

std::string GuildTierLoc::GetLocalizedTier(int tier) {
  const std::vector<std::string> parts = Split(Name(tier), "_");
  const std::string key = Format("{0}_upper", ToLower(parts[0]));
  return Format("{0} {1}", Localization::Localize(key, ToUpper(parts[0])), parts[1]);
}

}  // namespace KVQ::Social::Leagues
