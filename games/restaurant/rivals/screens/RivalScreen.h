#pragma once
// What the raid and the attack screen have in common: a rival's restaurant, the hand of the
// opening, and the panel that tells the winnings and multiplies them by the bet. Both templates
// begin with games/restaurant/rivals/screen.

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/raids/RaidAttackHost.h"
#include "games/restaurant/building/LDQRestaurantContent.h"
#include "games/restaurant/rivals/UserRestaurantProfile.h"

namespace Larderlux {

class RivalScreen : public RaidAttackScreen {
 public:
  static constexpr float kSlide = 0.2f;  // seconds for a panel to come or go

  Ref<SceneObject> rootScale;  // all that the ring reveals
  Ref<SceneObject> restaurantContainer, adsArea, aboveAds;
  Ref<Image> opponentAvatarImage;
  Ref<SceneObject> topUIScale, topMultiplierScale, conclusionUIScale, multiplierUIScale;
  Ref<Label> topMultiplierLabel, multiplierLabel;
  Ref<SceneObject> finale;  // the picture above the winnings
  Ref<Button> buttonRewardNext;
  Curve rewardCoinCurve;
  Ref<SceneObject> ftuxHandRoot, ftuxTooltip;

  template <class This>
  static Describe<This, Component> Described(std::string_view name) {
    return Describe<This, Component>(name)
        .Required("rootScale", &This::rootScale)
        .Required("restaurantContainer", &This::restaurantContainer)
        .Required("adsArea", &This::adsArea)
        .Required("aboveAds", &This::aboveAds)
        .Required("opponentAvatarImage", &This::opponentAvatarImage)
        .Required("topUIScale", &This::topUIScale)
        .Required("topMultiplierScale", &This::topMultiplierScale)
        .Required("conclusionUIScale", &This::conclusionUIScale)
        .Required("multiplierUIScale", &This::multiplierUIScale)
        .Required("topMultiplierLabel", &This::topMultiplierLabel)
        .Required("multiplierLabel", &This::multiplierLabel)
        .Required("finale", &This::finale)
        .Required("buttonRewardNext", &This::buttonRewardNext)
        .Field("rewardCoinCurve", &This::rewardCoinCurve)
        .Required("ftuxHandRoot", &This::ftuxHandRoot)
        .Required("ftuxTooltip", &This::ftuxTooltip);
  }

  static std::string Coins(const Decimal& amount);
  void OnExitScreenClicked();

 protected:
  static int Bet();

  void PrepareUI();
  void Reveal();  // once the ring covers the slot
  void ShowRestaurant(const UserRestaurantProfile& rival);
  void PointAt(const SceneObject* target);
  void ShowRewardUI(Label* coinText, const Decimal& coinsForOneSpin, float multiplierHeight);
  void HideRewardUI();

  UserRestaurantProfile opponent;
  Ref<LDQRestaurantContent> restaurantContent;
};

}  // namespace Larderlux
