#pragma once
// The pieces of the tournament's windows: the name of a tier, the ranked list and its rows.

#include "social/contests/RankRow.h"
#include "social/tournaments/TournamentInfo.h"

class TournamentsTierDisplay : public Component {
 public:
  Ref<Label> normalTierText, fancyTierText;  // the latter for the top tier

  void RefreshDisplay(int tierIndex);
};

// Shows the picture of the second currency, gems or pet food; beside an Image.
class TournamentsGemIcon : public Component {
 public:
  void OnCreated() override;
};

class TournamentsMemberGridItem : public RankRow {
 public:
  Ref<SceneObject> reward_group;  // optional; around the five that follow
  Ref<SceneObject> reward_gift, reward_gem, reward_coin, promotion, demotion;

  void UpdateUIFromMember(KVQ::Social::ProfilePtr memberProfile, int tierIndex, int rankIndex,
                          int rankedWinnings, ClickAction clickAction, bool isMe);
};

class TournamentsMembersListView : public RankList {
 public:
  void Refresh(SceneObject* parentWindowObject, const TournamentInfo& info, bool refillCells);
  void SetupGridItem(RankRow& row, int itemIndex) override;
  static bool IsMe(int serverId);  // Nothing calls this yet.
  void OnMemberClickedCallback(int memberId) override;

 private:
  TournamentInfo tournamentInfo;
};
