#pragma once
// The windows in which the player picks whom to attack, and the one that explains raids.

#include "games/forest/raids/UserForestProfile.h"
#include "games/forest/screen/ForestPopups.h"

namespace Groveline {

class GVQRaidAttackInfoPopup : public ForestPopup {};

// A window with a row for each rival or piece of news.
class ForestListPopup : public ForestPopup {
 public:
  Ref<ScrollView> scrollRect;
  SceneObject* moldkitListItem = nullptr;
  Ref<SceneObject> emptyNote;

 protected:
  template <class Row>
  Row* AddRow() {
    return MakeRow()->Get<Row>();
  }

 private:
  SceneObject* MakeRow();
};

using OnRivalChosen = Callback<void(Rival)>;

class GVQRevengeListItem : public Component {
 public:
  Ref<Image> userPicture;
  Ref<Label> labelBody, labelWhyNot;
  Ref<Button> buttonGreen, buttonBlue;

  // Revenge is only taken on a player who is away and has a tree to lose.
  void Initialize(const Rival& data, OnRivalChosen onBtnClicked, bool isRandomTarget,
                  std::string_view buttonText);
};

class GVQRevengePopup : public ForestListPopup {
 public:
  void Initialize(const Rival& randomUser, const Rivals& revengeUserList);
  void OnItemRandomClicked(Rival targetForest);
  void OnItemRevengeClicked(Rival targetForest);
};

class GVQAttackFriendsListItem : public Component {
 public:
  Ref<Image> userPicture;
  Ref<Label> labelBody;
  Ref<Button> attackButton;

  void Initialize(const Rival& profile, OnRivalChosen handler);
};

class GVQAttackFriendsPopup : public ForestListPopup {
 public:
  void Initialize(const Rivals& profiles);
  void OnItemClicked(Rival profile);
};

}  // namespace Groveline
