#pragma once
// The two lists of the leaderboard's window with their rows, and its row in the list of events.
// All read LeaderboardEventHandler::Instance.

#include "common/lists/UIListViewController.h"
#include "engine/ui/controls/RecyclingList.h"
#include "events/frame/list/EventListItemContent.h"

class AvatarSlotPanelry;
class LeaderboardPlayerInfo;
struct LeaderboardTier;

class LeaderboardTierGridItem : public Component {
 public:
  Ref<Label> tierRank, tierReward;
  std::vector<Ref<SceneObject>> medals;  // optional: in place of the first ranks

  void UpdateTier(const LeaderboardTier& tier);
};

class LeaderboardTierGridView : public UIListViewController {
 public:
  void DisplayPrizeTiers();
  void OnEnabled() override { DisplayPrizeTiers(); }

 protected:
  SceneObject* GetMemberItemMoldkit() override;
  void SetupGridItem(int i) override;
};

// A game may have a subclass, in its own version of "member_leaderboard_grid_item".
class LeaderboardUIMemberGridItem : public Component, public ListRow {
 public:
  Ref<Label> rank, profileName, apples;
  Ref<AvatarSlotPanelry> profileImage;
  // Optional: the grounds of the player's row and of the others, and the medals from the first on.
  Ref<SceneObject> background_me, background_others;
  std::vector<Ref<SceneObject>> medals;

  virtual void UpdateUIFromMember(const LeaderboardPlayerInfo& info);
  void ScrollCellIndex(int index) override;
};

// Beside a RecyclingList: however long the ranking, only the rows in sight exist.
class LeaderboardUIMembersView : public Component {
 public:
  void DisplayMembers();
  virtual void SetupGridItem(int i);
  void OnEnabled() override { DisplayMembers(); }

 protected:
  virtual SceneObject* GetMemberItemMoldkit();
};

// Shows the picture of what the leaderboard pays in this game; beside an Image.
class LeaderboardRewardIcon : public Component {
 public:
  void OnCreated() override;
};

class EventListItemContentLeaderboard : public EventListItemContent {
 public:
  Ref<Label> rank_text, rank_suffix_text, apples_text;
  Ref<SceneObject> rank_suffix_plus_text;

  // Without a suffix the rank stands for all from there on.
  void SetupLeaderboardPlayerInfo(std::string_view rank, std::string_view suffix,
                                  std::string_view apples);
};
