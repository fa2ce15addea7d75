/*
 * Runs the show of a gain from start to end. Play sets the counter to the old value, gives it the
 * new one as target and, after an optional slide, sends off the trail. The end of the count,
 * reported through OnAnimateComplete, leads to ConcludeAnimation and, after a delay, to Leave,
 * which runs the callback and may hide the counter. Play needs the counter and trail that setup
 * has made.
 */
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/controls/WidgetSounds.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

DESCRIBE(CurrencyCollectAnimationInstantiator, StatViewInstantiatior) {
  FIELDS(disableOnComplete, delayBeforeAnimationConclusion, tweenPointBeforePlay,
         particlesStartPos);
}

static constexpr float kSlide = 0.5f;  // seconds

CurrencyCollectAnimationInstantiator::~CurrencyCollectAnimationInstantiator() = default;

// Null also when the view is not a CurrencyStatView.
CurrencyStatView* CurrencyCollectAnimationInstantiator::Counter() const {
  return dynamic_cast<CurrencyStatView*>(StatView());
}

SceneObject* CurrencyCollectAnimationInstantiator::Moldkit(std::string_view name) {
  return MoldkitLoader::LoadMoldkit("StatViews", name);
}

SceneObject* CurrencyCollectAnimationInstantiator::GetMoldkitFromTheme() {
  return Moldkit(Concat(counter_, useNewAnchorsAndStatViews ? "_anchored" : ""));
}

void CurrencyCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  if (place_) (MetaGame().*place_)(rect);
}

void CurrencyCollectAnimationInstantiator::SetupAnimatedElements() {
  if (Counter())
    Counter()->OnAnimateComplete = {this, &CurrencyCollectAnimationInstantiator::ConcludeAnimation};
  SceneObject* const start = particlesStartPos ? particlesStartPos.get() : object();
  // Without a trail template flyingParticles stays empty, and Play then refuses to start.
  if (const SceneObject* const moldkit = GetParticleSystemMoldkitFromTheme())
    flyingParticles = SceneObject::Copy(moldkit, start)->Get<CurrencyParticles>();
}

void CurrencyCollectAnimationInstantiator::Play(int fromValue, const Decimal& toValue,
                                                float delayBeforeComplete,
                                                SceneObject* destinationObject,
                                                SceneObject* originObject) {
  CurrencyStatView* const counter = Counter();
  if (!hasCreated || !counter || !flyingParticles)
    return Log::Error(
        "CurrencyCollectAnimationInstantiator attempting to play but stat view has not been "
        "created.");
  playing_ = true;
  // Overwrites the field, so the delay also holds for later plays that pass a negative one.
  if (delayBeforeComplete >= 0) delayBeforeAnimationConclusion = delayBeforeComplete;
  counter->object()->SetActive(true);
  SetStatViewValue(fromValue);
  counter->SetTargetBalance(toValue);
  const int gain = (toValue - fromValue).ToInt();
  // The slide can put this off by half a second, so both places are held as Ref, not as bare
  // pointers.
  const Action fly(this, [this, gain, to = Ref(destinationObject), from = Ref(originObject)] {
    ContinueCoinCollectAnimation(gain, to, from);
  });
  if (tweenPointBeforePlay == Vec2{}) return fly();
  counter->object()->SetPosition(tweenPointBeforePlay);
  // The trail waits for the slide to end because it reads the position of the counter's icon when
  // it sets off.
  Tween::Move(counter->object(), {}, kSlide).OnComplete(fly);
}

void CurrencyCollectAnimationInstantiator::PlayGain(const Decimal& gain, Action then,
                                                    SceneObject* originObject) {
  if (!hasCreated) return then();
  OnCompleteCallback = std::move(then);
  const Decimal balance = Counter()->balance();
  // The balance already holds the gain: 1200 after a gain of 200 counts from 1000. The start is
  // kept from going below 0, so a gain of 150 on a balance of 100 counts from 0 and flies as 100.
  Play(std::max(balance - gain, Decimal()).ToInt(), balance, -1, nullptr, originObject);
}

void CurrencyCollectAnimationInstantiator::ContinueCoinCollectAnimation(
    int gain, const SceneObject* destination, const SceneObject* origin) {
  if (origin) flyingParticles->SetOrigin(origin);
  if (!destination) destination = Counter()->AppleIcon();
  flyingParticles->PlayParticles(destination->worldPosition(), gain, true);
  WidgetSounds::Get().coinsFly.Run();
  After(flyingParticles->statViewDelay, "landing", [] { WidgetSounds::Get().coinLands.Run(true); });
}

// The counter also counts what has come from elsewhere.
void CurrencyCollectAnimationInstantiator::ConcludeAnimation() {
  // Clearing the flag here means that one Play leads to one Leave at most, even if the counter
  // finishes again during the delay.
  if (!std::exchange(playing_, false)) return;
  Tween::Delay(this, delayBeforeAnimationConclusion,
               {this, &CurrencyCollectAnimationInstantiator::Leave})
      .InRealTime();
}

void CurrencyCollectAnimationInstantiator::Leave() {
  OnCompleteCallback();
  if (!disableOnComplete || !Counter()) return;  // the callback may have closed its window
  SceneObject* const counter = Counter()->object();
  const Action hide(counter, [counter] { counter->SetActive(false); });
  if (tweenPointBeforePlay == Vec2{}) return hide();
  // Hiding waits for the slide, or the counter would vanish before it is seen to leave.
  Tween::Move(counter, tweenPointBeforePlay, kSlide).OnComplete(hide);
}
