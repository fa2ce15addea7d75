/*
 * Runs a count from one value to another on all coin counters at once, with coins flying into one
 * of them. Play walks the list of counters: the one it was called on sends the coins, the others
 * that are running only count. The first coin that lands starts the text, and a timer then leads
 * to ConcludeAnimation, which settles changes of the balance and calls back. playing_,
 * firstCoinReached_ and owesCallback_ carry a play through these steps; disabling ends it early by
 * the same path.
 */
#include "common/coins/GridCoinCollectAnimationInstantiator.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "common/coins/PlayerCoinAddedBalance.h"
#include "common/meters/TweenCoinsText.h"
#include "common/resources/GameSpecificUI.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(GridCoinCollectAnimationInstantiator, StatViewInstantiatior) {
  FIELDS(storeButtonStartBehavior, disableWhenComplete, maxCoins, textTweenTime,
         delayBeforeAnimationConclusion, tweenPointBeforePlay, coinExpansionEnabled, whenToCount,
         playerCoinAddedBalance, animParentXfm, StatViewObjectOverride, AnimObjectOverride);
  FUNCTIONS(CoinsStatViewUpdate);
}

static constexpr std::string_view kConclude = "conclude";
static constexpr float kSlide = 0.5f;

// All that have made their counter, the oldest first.
static std::vector<Ref<GridCoinCollectAnimationInstantiator>>& Counters() {
  static std::vector<Ref<GridCoinCollectAnimationInstantiator>> counters;
  return counters;
}

// ---- making it ----

static SceneObject* OfTheme(std::string_view name) {
  return App::ThemesHandler() ? MoldkitLoader::LoadMoldkit("StatViews", name) : nullptr;
}

SceneObject* GridCoinCollectAnimationInstantiator::GetMoldkitFromTheme() {
  // The override wins, then the theme, then the game. The theme's anchored moldkit also steps in
  // where the plain one is asked for but not found.
  if (StatViewObjectOverride) return StatViewObjectOverride;
  if (!useNewAnchorsAndStatViews)
    if (SceneObject* themed = OfTheme("StatView_Coins")) return themed;
  if (SceneObject* themed = OfTheme("StatView_Coins_anchored")) return themed;
  const GameSpecificUI* const ui = GameSpecificUI::currentGame();
  return ui ? ui->statViewMoldkit : nullptr;
}

SceneObject* GridCoinCollectAnimationInstantiator::GetGridCoinCollectAnimationMoldkit() {
  if (SceneObject* themed = OfTheme("GridCoinCollectAnimation")) return themed;
  const GameSpecificUI* const ui = GameSpecificUI::currentGame();
  return ui ? ui->gridCoinCollectAnimation : nullptr;
}

void GridCoinCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToCreditsStatViewPos(rect);
}

void GridCoinCollectAnimationInstantiator::SetupAnimatedElements() {
  // The economy's component that follows the balance by itself would show the end at once.
  if (const Type* follower = Type::Find("CurrencyBalance"))
    for (Component* component : statViewObject->GetAllBelow<Component>())
      if (Type::OfComponent(*component).Is(*follower)) SceneObject::Destroy(component);
  if (statViewTextTween) statViewTextTween->Set(CurrencyController::GetBalance());
  // Kept before anything slides the counter: Set and the slide in bring it back here.
  counterPlace_ = statViewObject->anchored();
  SetupStoreButton();

  // An override is used as it is and leaves animObject_ empty, so SetCoinStartPosition does not
  // move it.
  anim_ = AnimObjectOverride;
  if (const SceneObject* moldkit = anim_ ? nullptr : GetGridCoinCollectAnimationMoldkit()) {
    animObject_ = SceneObject::Copy(moldkit, animParentXfm ? animParentXfm.get() : object());
    anim_ = animObject_->Get<GridCoinCollectAnimation>();
  }
  if (anim_) {
    SceneObject* const target = statViewObject->Find("coinFlyToPoint");
    anim_->SetMaxCoins(maxCoins);
    anim_->OnCoinDepositSpecialAction.Add(this, [this](bool) { OnCoinReachedBank(); });
    anim_->collectTarget = target ? target : object();
    anim_->playerCoinAddedBalance = playerCoinAddedBalance;
    anim_->whenToCount = whenToCount;
  }
  Counters().push_back(this);
  NotificationCenter::DefaultCenter()->AddObserver(this, "CoinsStatViewUpdate");
}

// It may still hold back a prize that is about to fly.
void GridCoinCollectAnimationInstantiator::CoinsStatViewUpdate(Notification& notice) {
  const Decimal came = notice.data["coins_came"].Decimal();
  // With 100 shown, a prize of 500 held back and 50 coming in, the balance is 650 but the text
  // goes to 150. During a play ConcludeAnimation adds the change instead.
  if (came > 0 && !playing_ && statViewTextTween)
    statViewTextTween->Set(
        std::min(statViewTextTween->CurrentTextValue() + came, CurrencyController::GetBalance()));
}

void GridCoinCollectAnimationInstantiator::SetupStoreButton() {
  if (storeButtonStartBehavior == StoreButtonBehavior::None) return;
  Button* const button = statViewObject->GetBelow<Button>(true);
  if (!button) return;
  button->SetInteractable(false);
  // Where the whole counter is the button, its target is the part that says so.
  if (storeButtonStartBehavior == StoreButtonBehavior::Hide)
    (button->target ? button->target->object() : button->object())->SetActive(false);
}

void GridCoinCollectAnimationInstantiator::SetCoinStartPosition(Vec2 position) {
  Create();
  if (animObject_) animObject_->SetWorldPosition(position);
}

void GridCoinCollectAnimationInstantiator::Set(const Decimal& instantValue) {
  Create();
  if (statViewTextTween) statViewTextTween->Set(instantValue);
  if (!statViewObject) return;
  // Stops a slide out as well, whose end would hide the counter again.
  Tween::KillAll(statViewObject);
  if (tweenPointBeforePlay != Vec2{}) statViewObject->SetAnchored(counterPlace_);
  statViewObject->SetActive(true);
}

// ---- a play ----

void GridCoinCollectAnimationInstantiator::PlayGain(const Decimal& gain, Action then,
                                                    const SceneObject* origin) {
  OnCompleteCallback = std::move(then);
  if (origin) SetCoinStartPosition(origin->worldPosition());
  // The balance already holds the gain: at 650 with a gain of 500 the count runs from 150 to 650.
  // A gain above the balance starts at 0.
  const Decimal balance = CurrencyController::GetBalance();
  Play(std::max(balance - gain, Decimal()), balance);
}

void GridCoinCollectAnimationInstantiator::Play(const Decimal& fromValue, const Decimal& toValue,
                                                float textTickTime, float delayBeforeComplete) {
  Create();
  std::erase_if(Counters(),
                [](const Ref<GridCoinCollectAnimationInstantiator>& counter) { return !counter; });
  const std::vector<Ref<GridCoinCollectAnimationInstantiator>> counters =
      Counters();  // who is told may make or destroy some
  // Newest first. A counter that is not running jumps to the end value; if that is this one,
  // playing_ stays false and the play is concluded below without coins.
  for (size_t i = counters.size(); i-- > 0;) {
    GridCoinCollectAnimationInstantiator* const counter = counters[i];
    if (!counter) continue;
    if (counter->running()) {
      counter->PlayCoinCollectAnimation(fromValue, toValue, textTickTime, delayBeforeComplete,
                                        counter != this);
    } else {
      counter->Set(toValue);
    }
  }
  if (playing_) return;
  owesCallback_ = true;  // hidden, or without a counter: nothing to wait for
  ConcludeAnimation();
}

void GridCoinCollectAnimationInstantiator::PlayCoinCollectAnimation(const Decimal& from,
                                                                    const Decimal& to,
                                                                    float textTickTime,
                                                                    float delayBeforeComplete,
                                                                    bool doCoinTextTickerOnly) {
  if (textTickTime != -1) textTweenTime = textTickTime;
  if (delayBeforeComplete != -1) delayBeforeAnimationConclusion = delayBeforeComplete;
  // A conclusion still due from the last play would end this one early.
  CancelTimer(kConclude);
  startValue_ = from;
  finalValue_ = to;
  balance_ = CurrencyController::GetBalance();
  playing_ = true;
  if (!doCoinTextTickerOnly) owesCallback_ = true;
  // Set stops the counter's tweens and puts it in its place, so it must come before the slide
  // below is begun.
  Set(from);
  if (tweenPointBeforePlay == Vec2{}) return ContinueCoinCollectAnimation(doCoinTextTickerOnly);

  statViewObject->SetPosition(tweenPointBeforePlay);
  Tween::MoveAnchored(statViewObject, counterPlace_, kSlide)
      .OnComplete(this, [this, doCoinTextTickerOnly] {
        ContinueCoinCollectAnimation(doCoinTextTickerOnly);
      });
}

void GridCoinCollectAnimationInstantiator::ContinueCoinCollectAnimation(bool doCoinTextTickerOnly) {
  // Cleared before Play, which reports at once when there is no coin to show; that report must
  // still start the count.
  firstCoinReached_ = false;
  if (doCoinTextTickerOnly || !anim_) return OnCoinReachedBank();
  const Decimal won = finalValue_ - startValue_;
  anim_->EnableCoinExpansion(coinExpansionEnabled);
  // With maxCoins at 10, a gain of 500 sends 10 coins and one of 3 sends 3. No change gives 0,
  // which starts the text at once, and a loss gives -1, which sends all.
  anim_->Play(std::clamp(won, Decimal(-1), Decimal(maxCoins)).ToInt());
}

void GridCoinCollectAnimationInstantiator::OnCoinReachedBank() {
  if (!playing_ || std::exchange(firstCoinReached_, true)) return;
  if (statViewTextTween) statViewTextTween->Tween(startValue_, finalValue_, textTweenTime);
  // With the default times the end comes 2 + 0.25 = 2.25 seconds after the first coin.
  After(textTweenTime + delayBeforeAnimationConclusion, kConclude, [this] { ConcludeAnimation(); });
}

void GridCoinCollectAnimationInstantiator::ConcludeAnimation() {
  // What the player has paid or got meanwhile is counted now.
  const Decimal since = CurrencyController::GetBalance() - balance_;
  // A count that ended at 650 while the player paid 100 goes on to 550. The exchange stands first,
  // so playing_ is cleared in any case before the callback can begin a new play.
  if (std::exchange(playing_, false) && since != 0 && statViewTextTween)
    statViewTextTween->CountUp(finalValue_ + since, textTweenTime);
  // The debt is cleared before the call for the same reason. The callback itself stays stored, so
  // a later Play without PlayGain calls it again.
  if (std::exchange(owesCallback_, false)) Guard::Call(OnCompleteCallback);
  // Unless the callback has begun the next play.
  if (disableWhenComplete && !playing_ && statViewObject) HideCounter();
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
}

void GridCoinCollectAnimationInstantiator::HideCounter() {
  const auto hide = [view = statViewObject] { view->SetActive(false); };
  if (tweenPointBeforePlay == Vec2{}) return hide();
  Tween::Move(statViewObject, tweenPointBeforePlay, kSlide).OnComplete(this, hide);
}

void GridCoinCollectAnimationInstantiator::OnDisabled() {
  if (!created()) return;
  // Reset stops the coins without firing their event, so they do not start a count while the play
  // is being ended here.
  if (anim_) anim_->Reset();
  if (!playing_) return;
  CancelTimer(kConclude);
  // Stops a slide in, whose end would send the coins, and leaves the final value in the text.
  if (statViewObject) Set(finalValue_);
  ConcludeAnimation();
}
