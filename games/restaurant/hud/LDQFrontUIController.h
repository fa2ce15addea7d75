#pragma once
// The frame around slot and restaurant, with the shields and stars in its top bar. Its bars slide
// away for raids, attacks and the store. Its template is games/restaurant/hud/front.

#include "games/restaurant/hud/ALDQUIController.h"

#include <string_view>
#include <vector>

class TweenCoinsText;

namespace Larderlux {

// The stars of all finished restaurants.
class LDQStatViewStarCurrency : public Component {
 public:
  static constexpr std::string_view ON_BALANCE_UPDATE = "OnTopSarBalanceUpdate";
  Ref<TweenCoinsText> text;

  void UpdateStarAmount(bool animate);
  void Refresh() { UpdateStarAmount(false); }

  void OnCreated() override;
  void OnStart() override { Refresh(); }

 private:
  Routine DoTextAnimation();
};

class LDQShieldsTopUI : public Component {
 public:
  std::vector<Ref<SceneObject>> shield_objects;
  std::vector<Ref<Image>> shield_icons;  // one in each, enabled while a shield is held
  Ref<Particles> shieldBrokenAnimation;

  void UpdateShieldsIcon(int shieldCount, bool showBrokenAnima);
  SceneObject* GetShieldIcon(int index) const;  // none beyond the row

  void OnEnabled() override;
};

class LDQFrontUIController : public ALDQUIController {
 public:
  Ref<Particles> starAnimControl;  // stars that can fly to StarCurrency
  Ref<LDQShieldsTopUI> ShieldsTopUI;
  Ref<LDQStatViewStarCurrency> StarCurrency;
  Ref<TweenCoinsText> coins;                  // counts within the pause between two spins
  Ref<SceneObject> top, bottom, left, right;  // each optional
  Ref<SceneObject> settingButton, statViewAddButton;
  Ref<SceneObject> settingNitification;
  Ref<Label> settingNitificationCountTxt;

  void Show() { Slide(true); }
  void Hide() { Slide(false); }
  void UpdateRestaurantNotification();

  void OnCreated() override;
  void OnStart() override { Refresh(); }
  void OnSpinEnded() override { Refresh(); }
  void OnLevelUp() override { Refresh(); }

 private:
  void Slide(bool in) const;
  void Refresh();
};

// What waits in the restaurant: its damaged objects, else those that the coins can buy.
int RestaurantTodoCount();

}  // namespace Larderlux
