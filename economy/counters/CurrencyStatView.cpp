/*
 * Keeps the shown amount in step with a balance that the subclass supplies. Server syncs, the
 * subclass's notice and the currency listener lead to UpdateBalance, which either sets the text at
 * once or counts up and makes the icon hop. While artificalTargetBalance is above 0 it takes the
 * place of the real balance, and an instant update or the end of the last hop clears it. The
 * currency listener is held just between OnEnabled and OnDisabled, while the notices are observed
 * from OnCreated on.
 */
#include "economy/counters/CurrencyStatView.h"

#include "app/NotificationCenter.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(CurrencyStatView, Component) {
  REQUIRED(text);
  FIELDS(touchArea, storeButton, currencyIcon, countUpTime, autoUpdate);
  FUNCTIONS(OnServerSync);
}

void CurrencyStatView::OnCreated() {
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  // The subclass's notice name is spelled like the method that it lists under FUNCTIONS, so a
  // change to one concerns the other.
  notices.AddObserver(this, {"OnServerSync", GetBalanceUpdateNotificationName()});
  if (touchArea) touchArea->clicked.Add(this, [this] { OnTouchAreaClicked(); });
}

void CurrencyStatView::OnEnabled() {
  // getMyCurrency has to give the same answer here and in OnDisabled, or the removal would name a
  // different currency from the one added.
  CurrencyController::AddCurrencyListener({this, &CurrencyStatView::OnBalanceChanged},
                                          getMyCurrency());
  if (autoUpdate) UpdateBalance(true);
}

void CurrencyStatView::OnDisabled() {
  CurrencyController::RemoveCurrencyListener({this, &CurrencyStatView::OnBalanceChanged},
                                             getMyCurrency());
}

// A gain on its way is counted when it arrives.
void CurrencyStatView::OnServerSync() {
  if (autoUpdate && artificalTargetBalance <= 0) UpdateBalance(true);
}

void CurrencyStatView::FollowNotice(const Notification& notice) {
  UpdateBalance(!notice.data["animate"].Bool());
}

Json CurrencyStatView::GetAnimHT(bool animate) {
  return Json().Set("animate", animate);
}

// ---- the amount ----

void CurrencyStatView::SetBalanceNow(const Decimal& balance) {
  if (text) text->Set(balance);
}

void CurrencyStatView::UpdateBalance(bool instantly) {
  if (!text) return Log::Error("text not set on ", name());
  // With a target of 500 and a real balance of 450 this shows 500; once the target is back to 0 it
  // shows 450.
  const Decimal balance = artificalTargetBalance > 0 ? artificalTargetBalance : GetCountUpBalance();
  if (instantly) {
    text->Set(balance);
    artificalTargetBalance = 0;
    return;
  }
  text->CountUp(balance, countUpTime);
  ++loops;
  // While a hop is running, raising loops is enough, because its OnComplete starts the next one.
  // Three quick changes start one hop and leave loops at 2, which gives two more.
  if (!punchSequence.active()) PlayAnotherPunchTween();
}

// One hop for each change, one after the other.
void CurrencyStatView::PlayAnotherPunchTween() {
  if (loops < 1) {
    // The target is kept until no hop is left, so that changes arriving in between still count
    // towards it.
    artificalTargetBalance = 0;
    return OnAnimateComplete();
  }
  --loops;
  punchSequence = Tween::PunchScale(AppleIcon(), {0.15f, 0.15f}, 0.35f, 1)
                      .SetOwner(this)
                      .OnComplete(this, &CurrencyStatView::PlayAnotherPunchTween);
}

SceneObject* CurrencyStatView::AppleIcon() {
  if (!currencyIcon) currencyIcon = SceneObject::Make("missing currencyIcon", object());
  return currencyIcon;
}

// ---- touching it ----

bool CurrencyStatView::Interactable() const {
  return touchArea && touchArea->interactable();
}

void CurrencyStatView::SetInteractable(bool interactable) {
  if (touchArea) touchArea->SetInteractable(interactable);
  if (storeButton) storeButton->object()->SetActive(interactable);
}
