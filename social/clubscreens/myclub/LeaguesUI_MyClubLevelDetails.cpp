/*
 * Shows the level of the player's club, the progress to the next one and the seats taken, and
 * opens the popup for contributing. Notifications pass through Refresh, which drops them while the
 * component is not running; enabling it calls DoRefresh directly and so catches up.
 */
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

DESCRIBE(LeaguesUI_MyClubLevelDetails, Component) {
  REQUIRED(clubLevelText, clubLevelSlider, contributeButton);
  FIELDS(clubMemberCountText);
  Function("OnGuildMembersUpdate", &LeaguesUI_MyClubLevelDetails::Refresh);
  Function("OnMyProfileUpdate", &LeaguesUI_MyClubLevelDetails::Refresh);
  Function("OnMyGuildUpdate", &LeaguesUI_MyClubLevelDetails::Refresh);
}

Decimal LeaguesUI_MyClubLevelDetails::GivenThisLevel(const Guild& club) {
  // Takes the sum at which the level began from all that was ever given: 700 given and a start of
  // 500 leave 200.
  return club.GetLeagueContributedCoins() - Guild::ProgressThisLevel(club.guildLevel);
}

float LeaguesUI_MyClubLevelDetails::Progress(const Guild& club) {
  const Decimal needed = club.NextLevel().CoinSupportRequired();
  // At the last level there is nothing to fill, so the bar is full. The second test also keeps a
  // zero from becoming the divisor below.
  if (AtLastLevel(club) || needed <= 0) return 1;
  // 200 given of 800 needed make 0.25. Anything beyond the need stays at 1.
  return static_cast<float>(std::clamp((GivenThisLevel(club) / needed).ToDouble(), 0., 1.));
}

void LeaguesUI_MyClubLevelDetails::OnCreated() {
  using enum LeaguesNotifyType;
  Observe(this, {OnGuildMembersUpdate, OnMyProfileUpdate, OnMyGuildUpdate});
  contributeButton->clicked.Add(this, &LeaguesUI_MyClubLevelDetails::OnContributeButtonPressed);
}

void LeaguesUI_MyClubLevelDetails::Refresh() {
  if (running()) DoRefresh();
}

void LeaguesUI_MyClubLevelDetails::DoRefresh() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  if (clubMemberCountText)
    clubMemberCountText->SetText(Format("{0}/{1}", club->MemberCount, club->maximumMembers));
  clubLevelText->SetText(ToText(club->guildLevel));
  clubLevelSlider->SetValue(Progress(*club));
}

void LeaguesUI_MyClubLevelDetails::OnContributeButtonPressed() {
  if (auto* const scene = LeaguesUIManager::Instance()) scene->OnShowContributePopup();
}

}  // namespace KVQ::Social::Leagues
