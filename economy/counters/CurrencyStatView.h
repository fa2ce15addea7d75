#pragma once
// A counter of some currency: it follows the balance, counts up when something was won, and its
// icon hops. Each currency has a subclass that knows the balance and the notice that changes are
// announced by.

#include "app/econ/CurrencyController.h"
#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Decimal.h"
#include "engine/scene/tweens/Tween.h"

#include <string_view>

struct Notification;

class CurrencyStatView : public StatViewBase {
 public:
  Ref<TweenCoinsText> text;
  Ref<Button> touchArea, storeButton;  // these may be missing
  Ref<SceneObject> currencyIcon;
  float countUpTime = 0.5f;  // seconds
  bool autoUpdate = true;    // off: shows only what it is told
  Action OnAnimateComplete;  // the icon has come to rest

  virtual void UpdateBalance(bool instantly);
  Decimal balance() const { return GetCountUpBalance(); }  // the real one, whatever it shows
  void SetBalanceNow(const Decimal& balance);
  void SetTargetBalance(const Decimal& target) { artificalTargetBalance = target; }
  static Json GetAnimHT(bool animate);  // what such a notice carries
  SceneObject* AppleIcon();             // never none; things fly there
  bool Interactable() const;            // Nothing calls this yet.
  void SetInteractable(bool interactable) override;

  void OnServerSync();
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  virtual void OnTouchAreaClicked() {}
  virtual std::string_view GetBalanceUpdateNotificationName() const = 0;
  virtual Decimal GetCountUpBalance() const = 0;
  virtual CurrencyType getMyCurrency() const { return CurrencyType::credits; }
  void FollowNotice(const Notification& notice);  // at once, unless it says "animate"

  Decimal artificalTargetBalance;  // shown instead of the balance while above 0

 private:
  void OnBalanceChanged() {
    if (autoUpdate) UpdateBalance(false);
  }
  void PlayAnotherPunchTween();

  int loops = 0;
  Tween punchSequence;
};
