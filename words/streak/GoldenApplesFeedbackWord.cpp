/*
 * Queues a praise with its apples for each accepted word and shows it when the word under the
 * finger fades away. OnValidWordSubmitted fills the queue; the notifications of TextPreview then
 * start the timers for FadeIn and FadeOut. FadeIn takes one praise from the queue and moves its
 * apples to applesToEarn, and PlayParticles empties that sum into one flight to the counter. A new
 * drag breaks this off and sends all the waiting apples at once.
 */
#include "words/streak/GoldenApplesFeedbackWord.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/golden/GoldenApplesStatView.h"
#include "economy/golden/GoldenCounter.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "words/input/TextPreview.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/RewardHooks.h"
#include "words/streak/WordStreak.h"

#include <algorithm>

DESCRIBE(GoldenApplesFeedbackWord, Component) {
  REQUIRED(canvasGroup, feedbackWord, plusApplesText, particleSpawnTransform, appleFeedbackGroup,
           icon);
  FIELDS(FadeInDelay, FadeInTime, FadeOutDelay, FadeOutTime);
  FUNCTIONS(OnDragBegin, OnFadeOutBegin, OnFadeOutComplete);
}

static const StagePart goldenApplesFeedbackWordPart(kWordGames, StagePart::Preview, 20,
                                                    "words/streak/Praise");

static constexpr std::string_view kIn = "in", kOut = "out";  // timers

void GoldenApplesFeedbackWord::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {TextPreview::ON_DRAG_BEGIN, TextPreview::ON_FADE_OUT_BEGIN,
             TextPreview::ON_FADE_OUT_COMPLETE});
  if (auto* const counter = Scenes::FindFirst<GoldenApplesStatView>())
    particleDestinationTransform = counter->AppleIcon();
  if (const SceneObject* const particles =
          MoldkitLoader::LoadMoldkit("StatViews", "Anim_GoldCurrency_Particles"))
    appleParticle =
        SceneObject::Copy(particles, particleSpawnTransform)->Get<GoldenApplesParticles>();
  canvasGroup->SetAlpha(0);
}

// Between the counters and the events there is only so much room, whatever is praised.
void GoldenApplesFeedbackWord::OnUpdate() {
  constexpr float kRoom = 412;
  for (SceneObject* const pill : canvasGroup->object()->children()) {
    pill->SetPosition({34, 0});
    // Pills up to 515 wide keep the scale 0.8, and wider ones shrink to fit: 824 gives 412 / 824 =
    // 0.5. The lower limit of 1 avoids a division by zero while a pill has no width.
    pill->SetScale(std::min(0.8f, kRoom / std::max(pill->width(), 1.f)));
  }
}

// ---- what to say ----

bool GoldenApplesFeedbackWord::extraWordsAllowed() const {
  return MetaGame().ExtraWordGameplayUpdate();
}

bool GoldenApplesFeedbackWord::OnValidWordSubmitted(const std::string&, bool isExtra) {
  // Golden apples must be unlocked by the player's level, or their introduction must be showing.
  const bool known = GameEcon::IsEnabledAndLevelMet(App::Player()->level(),
                                                    App::getGameEcon()->goldenAppleFtuxLevel) ||
                     VazezeZudozaZuvivir::GoldenAppleFtuxShow();
  if (!known || (isExtra && !extraWordsAllowed())) return false;
  if (!VazezeZudozaZuvivir::Instance()) {
    Log::Error("VazezeZudozaZuvivir doesn't exist");
    return false;
  }
  const int streak = WordStreak::CurrentStreak();
  const int start = MetaGame().WordStreakStartCount();
  // An extra word is praised without a streak, an ordinary one only from the start count on.
  if (streak < start && !isExtra) return false;

  const std::string text = isExtra ? Localization::Localize("extra_word_upper", "EXTRA WORD")
                                   : WordStreak::Praise(streak);
  // Where extra words are part of the game, a streak of 5 pays 5. Elsewhere the first word doesn't
  // count and ten is the most: a streak of 5 pays 4, one of 15 pays 10.
  int apples = extraWordsAllowed() ? streak : std::min(streak - 1, 10);
  // With the multiplier available the ticket is left out here, since GetTotalMultipliers adds its
  // points at the end of the level.
  if (!GoldenMultiplierManager::IsAvaialable()) apples += GoldenHooks::TicketBonus(apples);
  waiting.push_back({text, apples});

  // A hint that completed a word leaves no word under the finger to wait for.
  const TextPreview* const preview = TextPreview::instance();
  if (!preview || preview->IsInvisibleOrFading()) {
    // Both timers start at the same moment here. With the default times the praise is fully
    // visible after 0.12 + 0.25 = 0.37 seconds and begins to fade at 0.4.
    OnFadeOutBegin();
    OnFadeOutComplete();
  }
  return true;
}

// ---- when ----

void GoldenApplesFeedbackWord::OnDragBegin() {
  // A FadeIn that is still pending would bring up a praise over the word now being dragged.
  CancelTimers();
  // If the fade in had not finished, its apples are still in applesToEarn and fly with the call
  // below.
  Tween::KillAll(canvasGroup->object());
  canvasGroup->SetAlpha(0);
  // What was won flies all the same.
  for (const Praise& praise : waiting) applesToEarn += praise.apples;
  waiting.clear();
  PlayParticles();
}

void GoldenApplesFeedbackWord::OnFadeOutBegin() {
  const RewardHooks::Praise* const other = RewardHooks::Get().praise();
  if (!waiting.empty() || (other && other->waiting()))
    After(FadeInDelay, kIn, {this, &GoldenApplesFeedbackWord::FadeIn});
}

void GoldenApplesFeedbackWord::OnFadeOutComplete() {
  // Started even when nothing was shown; FadeOut does nothing while the alpha is 0.
  After(FadeOutDelay, kOut, {this, &GoldenApplesFeedbackWord::FadeOut});
}

void GoldenApplesFeedbackWord::FadeIn() {
  const bool praises = !waiting.empty();
  const RewardHooks::Praise* const other = RewardHooks::Get().praise();
  // Asked again because the queue or the other praise can have changed during the delay.
  if (!praises && !(other && other->waiting())) return;
  // Both praises share this place, and the one for a streak goes first: the other is shown only
  // when the queue is empty.
  if (other) other->show(!praises);
  appleFeedbackGroup->SetActive(praises);
  if (praises) UpdateText();
  SceneObject* const all = canvasGroup->object();
  all->SetScale(0.8f);
  Tween::Scale(all, 1, FadeInTime).SetEase(Ease::kOutBack);
  Tween shown = Tween::Alpha(all, 1, FadeInTime);
  // The apples leave once the praise is fully visible. The other praise has none to send from
  // here.
  if (praises) shown.OnComplete(this, [this] { PlayParticles(); });
}

void GoldenApplesFeedbackWord::FadeOut() {
  if (canvasGroup->alpha() > 0) Tween::Alpha(canvasGroup->object(), 0, FadeOutTime);
}

// Needs a praise in the queue, since front() of an empty deque is undefined; FadeIn checks this
// first. The apples are only added to the sum here and wait for PlayParticles.
void GoldenApplesFeedbackWord::UpdateText() {
  feedbackWord->SetText(waiting.front().text);
  plusApplesText->SetText(Concat("+", waiting.front().apples));
  applesToEarn += waiting.front().apples;
  waiting.pop_front();
}

void GoldenApplesFeedbackWord::PlayParticles() {
  // Taking the sum and clearing it in one step lets each apple fly once, though both FadeIn and
  // OnDragBegin lead here. It is cleared even when there is no counter to fly to.
  const int apples = std::exchange(applesToEarn, 0);
  if (apples <= 0 || !appleParticle || !particleDestinationTransform) return;
  appleParticle->SetOrigin(icon);
  appleParticle->PlayParticles(particleDestinationTransform->worldPosition(), apples, true);
}
