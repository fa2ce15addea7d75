/*
 * Declares the popup that lists rivals to attack, and its rows, each set up from one rival's
 * profile and a callback that takes a profile.
 */
#pragma once
// Above the attack screen: whom to attack instead, the random rival or one who has attacked.

#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"

namespace Larderlux {

class LDQRevengeListItem : public Component {
 public:
  Ref<Image> userPicture;
  Ref<Label> labelBody;
  Ref<Button> buttonBlue, buttonGreen;

  // One row class serves both kinds of rival; isRandomTarget tells them apart.
  void Initialize(const UserRestaurantProfile& rival,
                  Callback<void(const UserRestaurantProfile&)> onClick, bool isRandomTarget,
                  std::string_view buttonText, bool isCurrentTarget);
};

class LDQRevengePopup : public Component {
 public:
  Ref<Button> closeButton;
  Ref<ScrollView> scrollRect;
  // A raw pointer, unlike the Refs beside it, and null until something sets it.
  SceneObject* moldkitListItem = nullptr;

  void Initialize(const UserRestaurantProfile& randomRival,
                  const std::vector<UserRestaurantProfile>& revengeList);

  void OnStart() override;

 private:
  using OpponentType = LDQAttackScreenMain::AttackOpponentType;
  void AddRow(const UserRestaurantProfile& rival, OpponentType type);
  void Choose(const UserRestaurantProfile& rival, OpponentType type);

  bool filled_ = false, chosen_ = false;
};

}  // namespace Larderlux
