/*
 * Writes a tier's localized name on one of two labels, the second being kept for the top tier.
 * UpdateTierUI passes a given tier to the static ShowTier; by the two flags, a display also
 * follows the player's own club, on enabling and on guild updates.
 */
#include "social/clubscreens/seasons/LeaguesUIGuildTierDisplay.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/GuildTier.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIGuildTierDisplay, Component) {
  REQUIRED(tierNameText, tierNameRuneslate);
  FIELDS(defaultToMyGuildOnEnable, refreshOnMyGuildUpdate);
  FUNCTIONS(OnMyGuildUpdate);
}

const std::vector<std::string> LeaguesUIGuildTierDisplay::TierTextHexColors = {
    "FFDA58", "BCEBF7", "B8B5D1", "F5DA45", "C4C1C1", "F67C3A"};
// Needs an entry for tiers 2 to 15, with values below 6, the number of colours.
const std::map<int, int> LeaguesUIGuildTierDisplay::GuildTierToSimpleType = {
    {1, 0}, {2, 1},  {3, 2},  {4, 3},  {5, 3},  {6, 3},  {7, 4}, {8, 4},
    {9, 4}, {10, 5}, {11, 5}, {12, 5}, {13, 5}, {14, 5}, {15, 5}};

void LeaguesUIGuildTierDisplay::ShowTier(int tier, Label& coloured, Label& top) {
  if (tier == 0) return Log::Error("Tier is 0");
  // Keeps the lookup below within its keys: 20 is shown as 15, and -3 as 1.
  tier = std::clamp(tier, kTop, kBottom);
  SetShown(&coloured, tier != kTop);
  SetShown(&top, tier == kTop);
  const std::string name = GuildTierLoc::GetLocalizedTier(tier);
  if (tier == kTop) return top.SetText(name);
  // Tier 8 maps to place 4, so its name is coloured C4C1C1.
  coloured.SetText(
      Format("<color=#{0}>{1}</color>", TierTextHexColors[GuildTierToSimpleType.at(tier)], name));
}

void LeaguesUIGuildTierDisplay::OnEnabled() {
  if (defaultToMyGuildOnEnable) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void LeaguesUIGuildTierDisplay::OnStart() {
  // Read once, at start: setting the flag later brings no notices, while clearing it is honoured
  // in OnMyGuildUpdate.
  if (refreshOnMyGuildUpdate) Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
}

void LeaguesUIGuildTierDisplay::OnMyGuildUpdate() {
  if (refreshOnMyGuildUpdate) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void LeaguesUIGuildTierDisplay::Refresh(int guildId) {
  guild = Clubs()->GetGuild(guildId);
  if (guild) UpdateTierUI(guild->tier);
}

void LeaguesUIGuildTierDisplay::UpdateTierUI(int guildTier) {
  ShowTier(guildTier, *tierNameText, *tierNameRuneslate);
}

}  // namespace KVQ::Social::Leagues
