/*
 * Shows the members of a club, or the most valuable ones of the last season, with requests to join
 * in front. Refresh stores which club is meant, and DoRefresh copies its requests and members and
 * calls Fill. SetupGridItem then splits the row index between the two copies, so both have to be
 * set before the filling starts.
 */
#include "social/clubscreens/members/LeaguesUIMembersView.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/members/LeaguesUIMemberGridItem.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUIMembersView, ClubList) {
  FIELDS(showRequestsLeadersOptions, myMainGuildView, MVPsView, memberGridItemMoldkitName);
  FUNCTIONS(OnMyGuildUpdate, OnGuildListUpdate, OnGuildMembersUpdate);
  Function("OnMyProfileUpdate", &LeaguesUIMembersView::OnMyGuildUpdate);
}

void LeaguesUIMembersView::OnCreated() {
  using Kind = LeaguesNotifyType;
  ClubList::OnCreated();
  Observe(this, {Kind::OnMyGuildUpdate, Kind::OnGuildMembersUpdate, Kind::OnMyProfileUpdate,
                 Kind::OnGuildListUpdate});
}

void LeaguesUIMembersView::OnEnabled() {
  ScrollToTop();
  DoRefresh();
}

void LeaguesUIMembersView::OnMyGuildUpdate() {
  // Which notice matters depends on whose club is shown: the own club follows this one, another
  // club follows OnGuildListUpdate.
  if (!showingOtherGuild) Refresh(currentGuildId);
}

void LeaguesUIMembersView::OnGuildListUpdate() {
  if (showingOtherGuild) Refresh(currentGuildId);
}

GuildPtr LeaguesUIMembersView::CurrentGuild() const {
  // An id of -1 means the player's own club, but just in the main view; otherwise the id is looked
  // up.
  return currentGuildId == -1 && myMainGuildView ? Clubs()->MyGuild()
                                                 : Clubs()->GetGuild(currentGuildId);
}

void LeaguesUIMembersView::Refresh(int guildId) {
  currentGuildId = guildId;
  // The id is kept even while the list is hidden, and OnEnabled then fills the rows for it.
  if (running()) DoRefresh();
}

void LeaguesUIMembersView::DoRefresh() {
  const GuildPtr club = CurrentGuild();
  // Without a known club the rows stay as they were.
  if (!club) return;
  showingOtherGuild = club != Clubs()->MyGuild();
  if (showingOtherGuild) showRequestsLeadersOptions = false;

  const bool answers =
      showRequestsLeadersOptions && !MVPsView && (Clubs()->IsMaster() || Clubs()->IsOfficer());
  requests_ = answers ? club->pendingRequests : std::vector<GuildJoinRequestPtr>();
  members_ = MVPsView ? Clubs()->SeasonMvpMembers.Values() : club->GetMembers();
  // Cuts the list to the club's count but cannot lengthen it: of 30 profiles a count of 28 leaves
  // 28, and a count of 35 leaves 30.
  if (!MVPsView) members_.resize(std::clamp<int>(club->MemberCount, 0, members_.size()));
  Fill(requests_.size() + members_.size());
}

void LeaguesUIMembersView::SetupGridItem(int index) {
  auto& row = RowAt<LeaguesUIMemberGridItem>(index);
  LeaguesUIMemberGridItem::OnClicked clicked;
  if (!myMainGuildView) clicked = {this, &LeaguesUIMembersView::OnMemberClickedCallback};

  // With 2 requests, rows 0 and 1 get places -2 and -1 and are requests, with ranks 0 and -1. Row
  // 2 gets place 0 and shows the first member with rank 1.
  const int place = index - static_cast<int>(requests_.size());
  if (place < 0)
    return row.UpdateUIFromMember(requests_[index]->sender, -index, showRequestsLeadersOptions,
                                  requests_[index], false, false, clicked);
  const ProfilePtr member = place < std::ssize(members_) ? members_[place] : nullptr;
  row.UpdateUIFromMember(member, place + 1, showRequestsLeadersOptions, nullptr, false, MVPsView,
                         clicked);
}

void LeaguesUIMembersView::OnMemberClickedCallback(int memberId) {
  if (memberId == -1) return object()->SetActive(false);
  LeaguesUIManager::ShowPlayerProfile(memberId, object());
}

}  // namespace KVQ::Social::Leagues
