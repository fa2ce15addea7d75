/*
 * Shows on the completion card how the score grew. Setup reads the starting score and the gains
 * and hides the panel; Play fades and slides it in, and when the fade is complete, BeginAnimations
 * schedules the count. TweenStat then raises the number frame by frame, stopping at milestones,
 * until it equals the stored score. Setup has to come before Play, since the count starts from the
 * startIQ_ that it leaves behind.
 */
#include "features/wordiq/screens/WordIQLevelCompleteDisplayAnim.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/screens/WordIQMilestoneDisplay.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"

#include <cmath>

DESCRIBE(WordIQLevelCompleteDisplayAnim, Component) {
  REQUIRED(iqStat, iqStatIncreaseFactor, iqStatIncreaseFactor2, milestoneDisplay,
           wholeDisplayGroup);
  FIELDS(newWordsGroup, whole_y_local_pos_start, whole_y_local_pos_end, statTweenDuration);
  FUNCTIONS(ShowWithoutAnim);
}

static const StagePart wordIQLevelCompleteDisplayAnimPart(kWordGames, StagePart::Gains, 5,
                                                          "features/wordiq/LevelPanel", [] {
                                                            // Setup and TweenStat use the manager without
                                                            // checking for it, so the part is offered only while
                                                            // there is one.
                                                            return MetaGame().supportsWordIQ() &&
                                                                   WordIQManager::Instance();
                                                          });

static void Tick() {
  PlaySound("UpdateIQProgress");
}

// By how much the score, as it is shown, grows from one to the other: the lines add up.
static void ShowGain(Label& line, const std::string& name, float from, float to) {
  // Subtracts the scores as they are displayed, not as they are stored. From 10.126 to 10.254 the
  // player sees 10.12 become 10.25, so the line says 0.13, although the true gain of 0.128 would
  // be cut to 0.12.
  const float hundredths = std::floor(to * 100) - std::floor(from * 100);
  line.object()->SetActive(hundredths > 0);  // less would read as nothing
  // FormatPoints never rounds up, and 13 / 100 as a float may lie just below 0.13. The extra half
  // makes it 0.135, which is cut to 0.13 with room to spare.
  line.SetText(Concat(name, " ", WordIQManagerUI::FormatPoints((hundredths + 0.5f) / 100)));
}

void WordIQLevelCompleteDisplayAnim::Setup() {
  const WordIQManager& iq = *WordIQManager::Instance();
  const WordIQManagerUI& shown = *WordIQManagerUI::Instance();
  // Gains that are not from the level just ended are ignored. The panel then starts at the present
  // score, both gain lines are hidden and the count has nothing to do.
  levelGains = shown.GainsAreFresh() ? shown.IQPointsGainedLastLevel() : std::nullopt;
  startIQ_ = levelGains ? shown.IQPointsAtStartOfLevel() : iq.PlayerIQ();

  iqStat->SetText(WordIQManagerUI::FormatPoints(startIQ_));
  const float end = levelGains ? iq.PlayerIQ() : startIQ_;
  // The score after the level's own points but before those for new words. The second line takes
  // the rest up to the end, so the two lines together cover the whole rise.
  const float cleared = levelGains ? startIQ_ + levelGains->levelClearPoints : end;
  ShowGain(*iqStatIncreaseFactor,
           Localization::Localize("level_clear_iq_upper", "LEVEL CLEAR + IQ"), startIQ_, cleared);
  ShowGain(*iqStatIncreaseFactor2,
           Localization::Localize("new_words_found_iq_upper", "NEW WORDS FOUND + IQ"), cleared,
           end);
  if (newWordsGroup) newWordsGroup->object()->SetActive(false);
  milestoneDisplay->UpdateMilestoneDisplay(iq.GetMilestone(startIQ_));
  wholeDisplayGroup->SetAlpha(0);
  wholeDisplayGroup->object()->SetPosition({0, whole_y_local_pos_start});
}

void WordIQLevelCompleteDisplayAnim::Play() {
  constexpr float kDelay = 0.5f, kSeconds = 0.35f;
  SceneObject* const panel = wholeDisplayGroup->object();
  // Only the fade carries the completion call, so the count is scheduled once, 0.85 seconds after
  // Play, when the slide has ended too.
  Tween::Alpha(panel, 1, kSeconds)
      .SetDelay(kDelay)
      .OnComplete(this, &WordIQLevelCompleteDisplayAnim::BeginAnimations);
  Tween::MoveY(panel, whole_y_local_pos_end, kSeconds).SetDelay(kDelay);
}

void WordIQLevelCompleteDisplayAnim::ShowWithoutAnim() {
  SceneObject* const panel = wholeDisplayGroup->object();
  wholeDisplayGroup->SetAlpha(1);
  panel->SetPosition({panel->position().x, whole_y_local_pos_end});
}

// ---- counting up ----

void WordIQLevelCompleteDisplayAnim::BeginAnimations() {
  After(1, "count", {this, &WordIQLevelCompleteDisplayAnim::BeginTweeningStat});
}

void WordIQLevelCompleteDisplayAnim::BeginTweeningStat() {
  // A second call during a count is ignored; two routines would write to the same label.
  if (running() && !counting_.running()) counting_ = StartRoutine(TweenStat());
}

Routine WordIQLevelCompleteDisplayAnim::TweenStat() {
  const Ref<WordIQManager> iq = WordIQManager::Instance();
  // The gain is spread over statTweenDuration: 2 points in 1 second add 0.2 in a frame of 0.1
  // seconds. A longer duration slows the count and leaves its end unchanged.
  const float end = iq->PlayerIQ();
  // A frame's share of a small gain is too little for a float of the score's size.
  const double rate = (static_cast<double>(end) - startIQ_) / statTweenDuration;
  double shown = startIQ_;
  int milestone = iq->GetMilestone(startIQ_);
  while (shown < end) {
    // Capped at the end, so a long last frame can't overshoot the stored score.
    shown = std::min<double>(shown + rate * Time::delta(), end);
    // A frame that passes several milestones announces just the highest. The label first shows
    // that milestone's exact amount, then the count goes on from where it was.
    if (const int reached = iq->GetMilestone(static_cast<float>(shown)); reached > milestone) {
      milestone = reached;
      co_await ShowMilestoneReached(reached, iq->GetMilestoneAmount(reached));
    }
    ShowAmount(static_cast<float>(shown));
    co_await NextFrame();
  }
  ShowAmount(end);
}

Routine WordIQLevelCompleteDisplayAnim::ShowMilestoneReached(int milestoneIndex,
                                                             float milestoneAmount) {
  iqStat->SetText(WordIQManagerUI::FormatPoints(milestoneAmount));
  Tick();
  milestoneDisplay->AnimateMilestoneUpdate(milestoneIndex);
  co_await Seconds(milestoneDisplay->GetMilestoneUpdateAnimTime());
}

void WordIQLevelCompleteDisplayAnim::ShowAmount(float amount) {
  const std::string text = WordIQManagerUI::FormatPoints(amount);
  // Compares what is displayed, so frames that change no visible digit make no sound.
  if (text == iqStat->text()) return;
  iqStat->SetText(text);
  Tick();
}
