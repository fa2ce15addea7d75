#pragma once
// The members of a club: of the player's own, with the requests to join first for those who may
// answer them, or of another one; or the most valuable members of the last season.

#include "social/clubs/Guild.h"
#include "social/clubs/Profile.h"
#include "social/clubscreens/lists/ClubList.h"

#include <string>
#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIMembersView : public ClubList {
 public:
  bool showRequestsLeadersOptions =
      true;  // requests and roles; off for good once another club is shown
  bool myMainGuildView = true;
  bool MVPsView = false;
  std::string memberGridItemMoldkitName = "member_grid_item";

  GuildPtr CurrentGuild() const;
  void Refresh(int guildId);
  void OnMemberClickedCallback(int memberId);  // -1 hides the list

  void OnMyGuildUpdate();
  void OnGuildListUpdate();
  void OnGuildMembersUpdate() { Refresh(currentGuildId); }
  void OnCreated() override;
  void OnEnabled() override;

 protected:
  SceneObject* GetMemberItemMoldkit() override { return RowMoldkit(memberGridItemMoldkitName); }
  void SetupGridItem(int index) override;

 private:
  void DoRefresh();

  int currentGuildId = -1;
  bool showingOtherGuild = false;
  // As they were when the filling began.
  std::vector<GuildJoinRequestPtr> requests_;
  std::vector<ProfilePtr> members_;
};

}  // namespace KVQ::Social::Leagues
