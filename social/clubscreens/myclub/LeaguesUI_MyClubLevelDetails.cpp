#include "social/clubscreens/myclub/LeaguesUI_MyClubLevelDetails.h"

#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using This = LeaguesUI_MyClubLevelDetails;

static const auto described = Describe<This, Component>("LeaguesUI_MyClubLevelDetails")
                                  .Required("clubLevelText", &This::clubLevelText)
                                  .Required("clubLevelSlider", &This::clubLevelSlider)
                                  .Field("clubMemberCountText", &This::clubMemberCountText)
                                  .Required("contributeButton", &This::contributeButton)
                                  .Function("OnGuildMembersUpdate", &This::Refresh)
                                  .Function("OnMyProfileUpdate", &This::Refresh)
                                  .Function("OnMyGuildUpdate", &This::Refresh);

Decimal This::GivenThisLevel(const Guild& club) {
  return club.GetLeagueContributedCoins() - Guild::ProgressThisLevel(club.guildLevel);
}

float This::Progress(const Guild& club) {
  const Decimal needed = club.NextLevel().CoinSupportRequired();
  if (AtLastLevel(club) || needed <= 0) return 1;
  return static_cast<float>(std::clamp((GivenThisLevel(club) / needed).ToDouble(), 0., 1.));
}

void This::OnCreated() {
  using enum LeaguesNotifyType;
  Observe(this, {OnGuildMembersUpdate, OnMyProfileUpdate, OnMyGuildUpdate});
  contributeButton->clicked.Add(this, &This::OnContributeButtonPressed);
}

void This::Refresh() {
  if (running()) DoRefresh();
}

void This::DoRefresh() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  if (clubMemberCountText)
    clubMemberCountText->SetText(Format("{0}/{1}", club->MemberCount, club->maximumMembers));
  clubLevelText->SetText(ToText(club->guildLevel));
  clubLevelSlider->SetValue(Progress(*club));
}

void This::OnContributeButtonPressed() {
  if (auto* const scene = LeaguesUIManager::Instance()) scene->OnShowContributePopup();
}

}  // namespace KVQ::Social::Leagues
