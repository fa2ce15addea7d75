#pragma once
// A list of clubs, of one of six kinds. It fills itself when it appears and when the server has
// sent clubs.

#include "engine/data/Names.h"
#include "social/clubs/Guild.h"
#include "social/clubscreens/lists/ClubList.h"

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Social::Leagues {

enum class GuildsListType { open, search, ranking, season_end_ranking, ranking_tier, invites };

class LeaguesUIGuildListView : public ClubList {
 public:
  GuildsListType viewType = GuildsListType::open;
  bool updateOnEnable = true, listenForGuildListUpdate = true;
  std::string guildGridItemMoldkitName = "club_grid_item";
  bool actionableItems = true;   // whether the rows of a ranking take taps
  Ref<TextField> searchField;    // of a search
  int tierToLookUp = 0;          // of another tier's ranking: asked for when the list appears
  Ref<SceneObject> emptyNote;    // optional
  Ref<SceneObject> noMatchNote;  // of a search, in its place once there is something to search for
  Callback<void(ScrollView&)> OnGuildListFinishedUIUpdate;  // new rows have been made

  void SetupUI();
  void ReadySetupUI() { SetupUI(); }                             // Nothing calls this yet.
  const std::string& SearchTerm() const { return searchTerm_; }  // Nothing calls this yet.
  void SetSearchTerm(const std::string& term);
  void SearchForGuildByName(std::string_view nameEntry);

  void OnGuildListUpdate();
  void OnCreated() override;
  void OnEnabled() override;
  void OnUpdate() override;

 protected:
  SceneObject* GetMemberItemMoldkit() override { return RowMoldkit(guildGridItemMoldkitName); }
  void SetupGridItem(int index) override;

 private:
  std::vector<GuildPtr> Source() const;
  void FinishedUIUpdate(bool);

  std::vector<GuildPtr> clubs_;  // as they were when the filling began
  std::string searchTerm_;
  double nextSlowRefresh = 30;
};

}  // namespace KVQ::Social::Leagues

ENUM_NAMES(KVQ::Social::Leagues::GuildsListType, open, search, ranking, season_end_ranking,
           ranking_tier, invites)
