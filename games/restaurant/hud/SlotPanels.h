#pragma once
// The small panels around the reels: the ways to more spins, the rival above the machine, and the
// lock for buttons that have to wait for the end of a spin.

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/touch/Pointer.h"
#include "games/restaurant/hud/ALDQUIController.h"

#include <string_view>

class Decimal;

namespace Larderlux {

class LDQSideUIController : public ALDQUIController {
 public:
  Ref<SceneObject> spinBuyButton;

  void OnStart() override { OnLevelUp(); }
  void OnLevelUp() override;
};

class LDQBottomUIController : public ALDQUIController {
 public:
  Ref<Button> freeSpinBtn;

  // The player has played long enough for videos, and is low on spins.
  static bool FreeSpinsAreDue();

  void OnStart() override;
  void OnSpinAmountUpdate() override;
  void OnSpinEnded() override;

 private:
  void OnFreeSpinClick();
};

// Shows whom the next raid would hit.
class LDQHeadChefController : public ALDQUIController {
 public:
  Ref<SceneObject> headChefObj, Profile_head, HeadshotPos;
  Ref<Image> headshotImage;
  Ref<SceneObject> plate;  // with name and coins; there once a rival is
  Ref<Label> nameTxt, coinAmountTxt;
  Ref<SceneObject> bet;
  Ref<Label> betTxt;

  void ShowBet();
  void HideBet() { bet->SetActive(false); }
  void ShowProfileHead(bool show) { Profile_head->SetActive(show); }
  void SetupHeadChef(const SpriteRef& headshot, std::string_view name, const Decimal& coinAmount);
  void ChangeHeadChef();

  void OnEnabled() override;
  void OnSpinBetUpdate() override;

 private:
  Tween change_;
};

// A tap on the locked button stops auto-spin.
class LDQDisableButtonWhileSpinning : public Component, public ClickHandler {
 public:
  void OnSpinStarted();
  void OnSpinEnded();

  void OnCreated() override;
  void OnPointerClick(const Pointer& pointer) override;

 private:
  Ref<Button> myButton;
  bool wasEnabled = false;
};

}  // namespace Larderlux
