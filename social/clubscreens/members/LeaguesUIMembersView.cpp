#include "social/clubscreens/members/LeaguesUIMembersView.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/members/LeaguesUIMemberGridItem.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using This = LeaguesUIMembersView;

static const auto described =
    Describe<This, ClubList>("LeaguesUIMembersView")
        .Field("showRequestsLeadersOptions", &This::showRequestsLeadersOptions)
        .Field("myMainGuildView", &This::myMainGuildView)
        .Field("MVPsView", &This::MVPsView)
        .Field("memberGridItemMoldkitName", &This::memberGridItemMoldkitName)
        .Function("OnMyGuildUpdate", &This::OnMyGuildUpdate)
        .Function("OnMyProfileUpdate", &This::OnMyGuildUpdate)
        .Function("OnGuildListUpdate", &This::OnGuildListUpdate)
        .Function("OnGuildMembersUpdate", &This::OnGuildMembersUpdate);

void This::OnCreated() {
  using Kind = LeaguesNotifyType;
  ClubList::OnCreated();
  Observe(this, {Kind::OnMyGuildUpdate, Kind::OnGuildMembersUpdate, Kind::OnMyProfileUpdate,
                 Kind::OnGuildListUpdate});
}

void This::OnEnabled() {
  ScrollToTop();
  DoRefresh();
}

void This::OnMyGuildUpdate() {
  if (!showingOtherGuild) Refresh(currentGuildId);
}

void This::OnGuildListUpdate() {
  if (showingOtherGuild) Refresh(currentGuildId);
}

GuildPtr This::CurrentGuild() const {
  return currentGuildId == -1 && myMainGuildView ? Clubs()->MyGuild()
                                                 : Clubs()->GetGuild(currentGuildId);
}

void This::Refresh(int guildId) {
  currentGuildId = guildId;
  if (running()) DoRefresh();
}

void This::DoRefresh() {
  const GuildPtr club = CurrentGuild();
  if (!club) return;
  showingOtherGuild = club != Clubs()->MyGuild();
  if (showingOtherGuild) showRequestsLeadersOptions = false;

  const bool answers =
      showRequestsLeadersOptions && !MVPsView && (Clubs()->IsMaster() || Clubs()->IsOfficer());
  requests_ = answers ? club->pendingRequests : std::vector<GuildJoinRequestPtr>();
  members_ = MVPsView ? Clubs()->SeasonMvpMembers.Values() : club->GetMembers();
  if (!MVPsView) members_.resize(std::clamp<int>(club->MemberCount, 0, members_.size()));
  Fill(requests_.size() + members_.size());
}

void This::SetupGridItem(int index) {
  auto& row = RowAt<LeaguesUIMemberGridItem>(index);
  LeaguesUIMemberGridItem::OnClicked clicked;
  if (!myMainGuildView) clicked = {this, &This::OnMemberClickedCallback};

  const int place = index - static_cast<int>(requests_.size());
  if (place < 0)
    return row.UpdateUIFromMember(requests_[index]->sender, -index, showRequestsLeadersOptions,
                                  requests_[index], false, false, clicked);
  const ProfilePtr member = place < std::ssize(members_) ? members_[place] : nullptr;
  row.UpdateUIFromMember(member, place + 1, showRequestsLeadersOptions, nullptr, false, MVPsView,
                         clicked);
}

void This::OnMemberClickedCallback(int memberId) {
  if (memberId == -1) return object()->SetActive(false);
  LeaguesUIManager::ShowPlayerProfile(memberId, object());
}

}  // namespace KVQ::Social::Leagues
