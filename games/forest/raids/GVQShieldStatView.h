#pragma once
// The row of the player's shields, in the template "games/forest/raids/ShieldCounter" (210 x 76).
// It follows "OnShieldBalanceUpdated", and a tap tells what shields are for.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace Groveline {

class GVQShieldStatView : public Component {
 public:
  std::vector<Ref<Image>> shieldList, frameBgList;  // a slot each
  Ref<::Button> button;
  int artificalTargetBalance = -1;  // shown by the next refresh instead of the player's count

  void UpdateUI(bool instantly);
  void SetTargetBalance(int targetBalance) { artificalTargetBalance = targetBalance; }
  bool Interactable() const;
  void SetInteractable(bool interactable);
  ::Button* Button() const { return button; }

  void OnShieldBalanceUpdated() { UpdateUI(false); }
  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;

 private:
  void ShowInfo();
  int TakeTarget();
  void SetSlot(int slot, bool held);
  void PopIn(int slot);
  void FadeOut(int slot);

  int visualShieldCount = 0;
  std::vector<Tween> shieldAnimSeq;
};

}  // namespace Groveline
