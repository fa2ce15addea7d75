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

using This = LeaguesUIGuildTierDisplay;

static const auto described =
    Describe<This, Component>("LeaguesUIGuildTierDisplay")
        .Required("tierNameText", &This::tierNameText)
        .Required("tierNameRuneslate", &This::tierNameRuneslate)
        .Field("defaultToMyGuildOnEnable", &This::defaultToMyGuildOnEnable)
        .Field("refreshOnMyGuildUpdate", &This::refreshOnMyGuildUpdate)
        .Function("OnMyGuildUpdate", &This::OnMyGuildUpdate);

const std::vector<std::string> This::TierTextHexColors = {"FFDA58", "BCEBF7", "B8B5D1",
                                                          "F5DA45", "C4C1C1", "F67C3A"};
const std::map<int, int> This::GuildTierToSimpleType = {
    {1, 0}, {2, 1},  {3, 2},  {4, 3},  {5, 3},  {6, 3},  {7, 4}, {8, 4},
    {9, 4}, {10, 5}, {11, 5}, {12, 5}, {13, 5}, {14, 5}, {15, 5}};

void This::ShowTier(int tier, Label& coloured, Label& top) {
  if (tier == 0) return Log::Error("Tier is 0");
  tier = std::clamp(tier, kTop, kBottom);
  SetShown(&coloured, tier != kTop);
  SetShown(&top, tier == kTop);
  const std::string name = GuildTierLoc::GetLocalizedTier(tier);
  if (tier == kTop) return top.SetText(name);
  coloured.SetText(
      Format("<color=#{0}>{1}</color>", TierTextHexColors[GuildTierToSimpleType.at(tier)], name));
}

void This::OnEnabled() {
  if (defaultToMyGuildOnEnable) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void This::OnStart() {
  if (refreshOnMyGuildUpdate) Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
}

void This::OnMyGuildUpdate() {
  if (refreshOnMyGuildUpdate) Refresh(Clubs()->MyProfile()->GuildServerId);
}

void This::Refresh(int guildId) {
  guild = Clubs()->GetGuild(guildId);
  if (guild) UpdateTierUI(guild->tier);
}

void This::UpdateTierUI(int guildTier) {
  ShowTier(guildTier, *tierNameText, *tierNameRuneslate);
}

}  // namespace KVQ::Social::Leagues
