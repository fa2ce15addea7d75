/*
 * Lets coin particles fly while a text counts from one sum to another. Set makes the particles on
 * first use; Play throws them and, where particles do not drive the count, starts timers for the
 * count and the end. Otherwise each hit adds a share to startCoins_, the sum reached so far.
 * ConcludeAnimation settles the text, tells the listeners and may hide the object. The derived
 * class takes its counter from the same contents as its particles.
 */
#include "common/coins/PanelryGenericCoinsGainedAnim.h"

#include "app/econ/CurrencyController.h"
#include "common/controls/WidgetSounds.h"
#include "common/effects/ParticleAttraction.h"
#include "common/meters/TweenCoinsText.h"
#include "common/resources/GameSpecificUI.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(PanelryGenericCoinsGainedAnim, Component) {
  FIELDS(textTween, ParticleStartPos, particleAttractor, stopOnDisable, disableWhenComplete,
         useParticleCounter, useTweenCounter, burstsTime, firstCoinPercent, lastCoinPercent,
         totalTime);
}
DESCRIBE(PanelryGenericCoinsGainedParticleAnim, PanelryGenericCoinsGainedAnim) {
  FIELDS(disableStatViewWhenComplete);
}

// ---- making it ----

SceneObject* PanelryGenericCoinsGainedAnim::particlesMoldkit() const {
  return MoldkitLoader::LoadMoldkit("CoinParticles", "coin_fly_explosion");
}

void PanelryGenericCoinsGainedAnim::CreateOnce() {
  if (coinFlyParticles_) return;
  if (const SceneObject* moldkit = particlesMoldkit()) Create(SceneObject::Copy(moldkit, object()));
}

void PanelryGenericCoinsGainedAnim::Create(SceneObject* contents) {
  coinFlyParticles_ = contents->GetBelow<Particles>(true);
  if (!particleAttractor) {
    particleAttractor = object()->Add<ParticleAttraction>();
    particleAttractor->attractionSpeed = 0;
  }
  particleAttractor->PS = coinFlyParticles_;
  particleAttractor->OnParticleHitCallback.Add(this, &PanelryGenericCoinsGainedAnim::CountParticle);
  particleAttractor->OnParticleHitsCompleteCallback.Add(
      this, &PanelryGenericCoinsGainedAnim::AllParticlesHome);
}

// ---- a play ----

void PanelryGenericCoinsGainedAnim::Set(const Decimal& instantValue) {
  // Creation comes first, as the derived Create is what finds textTween.
  CreateOnce();
  if (textTween) textTween->Set(instantValue);
}

PanelryGenericCoinsGainedAnim::Shower PanelryGenericCoinsGainedAnim::shower() const {
  constexpr int kMost = 100;  // of a larger sum each stands for several
  // Whole coins only, and a loss counts like a gain: from 12.9 to 30.2 gives 30 - 12 = 18
  // particles, while a gain of 2500 gives 100.
  const Decimal coins = (finalCoins_.Truncate() - startCoins_.Truncate()).Abs();
  return {std::min(coins, Decimal(kMost)).ToInt(), burstsTime};
}

void PanelryGenericCoinsGainedAnim::Play(const Decimal& startCoins, const Decimal& finalCoins,
                                         SceneObject* particleStart, bool forceTextTween) {
  Set(startCoins);
  if (particleStart) ParticleStartPos = particleStart;
  startCoins_ = startCoins;
  finalCoins_ = finalCoins;
  balance_ = CurrencyController::GetBalance();
  forceTextTweenOnAnimFinished_ = forceTextTween;
  playing_ = true;
  object()->SetActive(true);
  if (!countsParticles()) {
    After(firstCoinPercent * totalTime, "count", [this] { StartCountingUp(); });
    After(totalTime, "conclude", [this] { ConcludeAnimation(); });
  }
  if (!coinFlyParticles_) return AllParticlesHome();

  const SceneObject* const start = ParticleStartPos ? ParticleStartPos.get() : object();
  coinFlyParticles_->object()->SetWorldPosition(start->worldPosition());
  const auto [coins, seconds] = shower();
  particlesLeft_ = coins;
  particleAttractor->Stop();
  particleAttractor->Throw(coins, seconds);
  if (finalCoins > startCoins) WidgetSounds::Get().coinsFly.Run();
}

// What the player pays or gets meanwhile is no part of what flies.
void PanelryGenericCoinsGainedAnim::FollowBalance() {
  // Both ends move together: 100 to 600 becomes 50 to 550 when 50 is paid, so 500 is still to fly.
  // balance_ moves too, or the same change would count twice.
  const Decimal change = CurrencyController::GetBalance() - balance_;
  balance_ += change;
  startCoins_ += change;
  finalCoins_ += change;
}

void PanelryGenericCoinsGainedAnim::CountParticle() {
  // Hits beyond the number thrown stop here, before a division by zero.
  if (!playing_ || !countsParticles() || particlesLeft_ == 0) return;
  FollowBalance();
  // Each particle takes an equal whole part of what is left. For 250 coins and 100 particles the
  // first adds 2, the next 248 / 99 cut to 2, and the last, divided by 1, all whole coins that
  // remain.
  startCoins_ += ((finalCoins_ - startCoins_) / particlesLeft_--).Truncate();
  if (textTween) textTween->Set(startCoins_);
}

void PanelryGenericCoinsGainedAnim::StartCountingUp() {
  if (textTween) textTween->Tween(startCoins_, finalCoins_, countUpDuration());
}

void PanelryGenericCoinsGainedAnim::ConcludeAnimation() {
  playing_ = false;
  // Timers go before the listeners are told, so that those of a play begun by a listener survive.
  CancelTimers();
  FollowBalance();
  if (forceTextTweenOnAnimFinished_ && countsParticles()) {
    StartCountingUp();
  } else if (textTween) {
    textTween->Set(finalCoins_);
  }
  OnClosedCallback();
  // Unless a listener has begun the next play.
  if (disableWhenComplete && !playing_) object()->SetActive(false);
}

void PanelryGenericCoinsGainedAnim::OnDisabled() {
  if (!stopOnDisable || !playing_) return;
  if (particleAttractor) particleAttractor->Stop();
  // Makes ConcludeAnimation set the final sum at once instead of counting up to it.
  forceTextTweenOnAnimFinished_ = false;
  ConcludeAnimation();
}

// ---- with a counter of its own ----

PanelryGenericCoinsGainedParticleAnim::PanelryGenericCoinsGainedParticleAnim() {
  useParticleCounter = false;
  useTweenCounter = disableWhenComplete = true;
}

SceneObject* PanelryGenericCoinsGainedParticleAnim::particlesMoldkit() const {
  const GameSpecificUI* const ui = GameSpecificUI::currentGame();
  return ui ? ui->CoinsGainedAnimContents() : nullptr;
}

void PanelryGenericCoinsGainedParticleAnim::Create(SceneObject* contents) {
  // The base goes first: it makes sure of the attractor that gets its end point below.
  PanelryGenericCoinsGainedAnim::Create(contents);
  textTween = contents->GetBelow<TweenCoinsText>(true);
  if (!textTween) return;
  textTween->disableAfterTween = disableStatViewWhenComplete;
  particleAttractor->endPoint = textTween->object();
}

PanelryGenericCoinsGainedAnim::Shower PanelryGenericCoinsGainedParticleAnim::shower() const {
  // The number follows from the rate and not from the sum: 20 a second over 1.5 seconds give 30.
  // There must be particles by now; Play checks that before it asks.
  return {static_cast<int>(coinFlyParticles_->rate * countUpDuration()), countUpDuration()};
}
