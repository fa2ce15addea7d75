#pragma once
// The rows of a ranking and their list, as tournaments and the letter bank have them. Rows are made
// from "social/contests/rankRow"; only those in sight exist.

#include "engine/scene/Component.h"
#include "engine/ui/controls/RecyclingList.h"
#include "social/clubs/Profile.h"

class AvatarSlotPanelry;
class RankList;

class RankRow : public Component, public ListRow {
 public:
  using ClickAction = Callback<void(int memberId)>;

  Ref<Button> mainButton;
  Ref<SceneObject> special_rank_1st, special_rank_2nd, special_rank_3rd;  // medals; optional
  Ref<Label> text_rank, text_memberName, text_winnings;
  Ref<AvatarSlotPanelry> memberAvatar;
  Ref<SceneObject> background_me, background_others;

  KVQ::Social::ProfilePtr profile;
  ClickAction onClickAction;

  void OnClick();
  void ScrollCellIndex(int index) override;
  void OnCreated() override;

 protected:
  // Without a profile the row hides, and says false.
  bool Show(KVQ::Social::ProfilePtr member, int rankIndex, int winnings, ClickAction clickAction,
            bool isMe);

 private:
  Ref<RankList> ListViewParent;
};

class RankList : public Component {
 public:
  Ref<RecyclingList> coilreel;
  Ref<SceneObject> parentWindow;
  KVQ::Social::ProfilePtr myProfile;  // once the player's row has been shown

  virtual void SetupGridItem(RankRow& row, int itemIndex) = 0;
  virtual void OnMemberClickedCallback(int memberId);  // opens the player's own profile

  void OnDisabled() override;

 protected:
  // With `refillCells` from the top, else the list stays where it is.
  void ShowRows(SceneObject* window, SceneObject* rowMoldkit, size_t count, bool refillCells);
  RankRow::ClickAction ActionFor(const KVQ::Social::ProfilePtr& member, bool isMe);
};
