/*
 * Plays an event's gain of points on a card and brings its progress bar up to date. ShowGain opens
 * the window, draws the old standing and hands over the gain, which ShowPointGainAnimation merely
 * records. The motion belongs to Play, which runs from OnStart: card in, icons, bar, reward, card
 * out. The blocker set on the board when the gain is recorded is taken off in Close, and the
 * caller's callback runs last. Bar and texts go through ShowBar, whether they jump or glide.
 */
#include "games/forest/events/points/GVQEventPointsGainAnimator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/points/PointEventHooks.h"
#include "games/forest/ForestHooks.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"

DESCRIBE(GVQEventPointsGainAnimator, Component) {
  REQUIRED(bgCanvasGroup, flyoutCanvasGroup, flyoutFrameImage, pointIconImage, rewardIconImage,
           eventNameText, rewardAmountText, meterFillLabel, progressSlider, pointsIconParent,
           radialRay, pointsIconRootTransform);
  FIELDS(spriteFlyoutBgBrown, spriteFlyoutBgBlue, iconAttack, iconRaid, iconWordHunt, iconCoins,
         iconGold, iconFood, flyIconAttack, flyIconRaid, easeX, curveY, duration, symbolScale);
}
DESCRIBE(GVQEventPointsGainAnimatorWordHunt, GVQEventPointsGainAnimator) {}

// Anchored heights of the card: it waits and leaves at 380, and rests at -30 while the bar fills.
static constexpr float kAway = 380, kInSight = -30;
static constexpr auto kBlocker = LevelCompleteBlockerType::EVENT_POINT_GAIN_V1;

static SceneObject* ShowGain(const PointGain& gain) {
  auto* const window = MetaGame().ShowPanelryMonolith<GVQEventPointsGainAnimator>();
  if (!window) return nullptr;
  // SetHandler draws the event's current total, so the old standing has to be set after it; the
  // other way round, the bar would start where it should end.
  window->SetHandler(*gain.handler);
  window->SetProgressBarValue(gain.from, gain.required, false);
  window->ShowPointGainAnimation(gain.from, gain.from + gain.points, gain.required, gain.onComplete,
                                 gain.onlyAnimateProgressBar, true, false);
  return window->object();
}
static const Answer shownByBar(Groveline::kForestGame, PointEventHooks::Get().showBarGain,
                               ShowGain);

static std::string Completed() {
  return Localization::Localize("gvq_event_completed", "COMPLETED");
}

// ---- the card ----

void GVQEventPointsGainAnimator::SetHandler(WGEventHandler& handler) {
  eventHandler = &handler;
  const std::string type = handler.EventType();
  if (type == "AttackMadness") pointIconImage->SetSprite(iconAttack);
  if (type == "RaidMadness") pointIconImage->SetSprite(iconRaid);
  if (type == "WordHunt") pointIconImage->SetSprite(iconWordHunt);
  eventNameText->SetText(handler.GetEventDisplayName());
  UpdateValue(false);
}

void GVQEventPointsGainAnimator::UpdateValue(bool animated) {
  // Without a handler the card shows the same full bar as for a completed event, so the code below
  // can rely on the handler.
  if (!eventHandler || eventHandler->EventCompleted()) {
    rewardIconImage->object()->SetActive(false);
    return ShowBar(1, Completed());
  }
  if (const LDQEventRewardData* const reward = eventHandler->GetCurrentReward()) {
    // The reward type's number is the index, so the order here must follow that enum. A null entry
    // leaves the icon's sprite as it is.
    const SpriteRef icons[] = {nullptr, iconCoins, nullptr, iconGold, iconFood};
    if (const SpriteRef icon = icons[static_cast<int>(reward->rewardType)])
      rewardIconImage->SetSprite(icon);
    rewardAmountText->SetText(AmountText(reward->rewardQty));
  }
  // The text decides, not the reward: without a current reward the label keeps what it held, and
  // is hidden if that is empty.
  rewardAmountText->object()->SetActive(!rewardAmountText->text().empty());
  const int required = eventHandler->PointsRequired();
  // Points beyond the requirement are cut off for display: 130 collected of 100 shows as 100 of
  // 100.
  SetProgressBarValue(std::min(eventHandler->PointsCollected(), required), required, animated);
}

void GVQEventPointsGainAnimator::SetProgressBarValue(int pointsCollected, int pointsRequired,
                                                     bool animated) {
  const EventProgress bar = EventProgress::Of(pointsCollected, pointsRequired);
  // The bar's end is worked out now, but whether the challenge is completed is asked when settle
  // runs, which is after the glide if there is one.
  const Action settle(this, [this, bar] {
    ShowBar(bar.value,
            eventHandler && eventHandler->IsChallengeCompleted() ? Completed() : bar.text);
  });
  if (!animated) return settle();
  // The running count is cut down to whole points: at 0.37 of 50 the label reads 18/50. The exact
  // closing text comes from settle.
  const auto step = [this, pointsRequired](float value) {
    ShowBar(value, Format("{0}/{1}", static_cast<int>(value * pointsRequired), pointsRequired));
  };
  Tween::Number(this, progressSlider->value(), bar.value, 0.3f, step)
      .SetEase(Ease::kLinear)
      .OnComplete(settle);
}

void GVQEventPointsGainAnimator::ShowBar(float value, const std::string& text) {
  progressSlider->SetValue(value);
  // At 0 the fill is switched off entirely instead of being left to the slider.
  progressSlider->fill->SetActive(value > 0);
  meterFillLabel->SetText(text);
}

// False leaves the background as it is; it does not brighten one that is already dark.
void GVQEventPointsGainAnimator::SetBackground(bool darken) {
  if (darken) Tween::Alpha(bgCanvasGroup->object(), 1, 0.15f);
}

// ---- the gain; it plays when the window has its turn ----

void GVQEventPointsGainAnimator::ShowPointGainAnimation(int fromQty, int toQty, int maxQty,
                                                        Action onAnimationComplete,
                                                        bool onlyAnimateProgressBar,
                                                        bool showBackground, bool showBrownFlyout) {
  if (WordRegion* const board = WordRegion::instance())
    board->AddLevelCompleteBlocker(kBlocker, this);
  SetBackground(showBackground);
  flyoutFrameImage->SetSprite(showBrownFlyout ? spriteFlyoutBgBrown : spriteFlyoutBgBlue);
  // One icon for each point, so going from 40 to 47 flies seven. A gain for the bar alone flies
  // none but still counts as a gain, while equal quantities without that flag make Play skip the
  // show.
  icons_ = onlyAnimateProgressBar ? 0 : std::abs(toQty - fromQty);
  hasGain_ = onlyAnimateProgressBar || icons_ > 0;
  reachesReward_ = toQty >= maxQty;
  onAnimationComplete_ = std::move(onAnimationComplete);
}

// The gain is first read after the end of the frame, so ShowPointGainAnimation may still be called
// in the frame in which the window starts. Without a gain the card never comes into sight, yet the
// window closes and the callback runs all the same.
Routine GVQEventPointsGainAnimator::Play() {
  SceneObject* const card = flyoutCanvasGroup->object();
  card->SetAnchored({0, kAway});
  pointsIconParent->SetScale(0);
  co_await EndOfFrame();
  if (hasGain_) {
    if (icons_ > 0) co_await Seconds(0.15);
    co_await Tween::AnchoredY(card, kInSight, 0.5f);
    if (icons_ > 0) co_await FlyIcons();
    // The bar glides to the handler's own total, not to the toQty that was passed in, so the event
    // must already hold the new points. Both waits below outlast the 0.3 seconds of the glide.
    UpdateValue(true);
    co_await Seconds(reachesReward_ ? 0.5 : 0.8);
    if (reachesReward_) co_await PresentReward();
    co_await Seconds(AdditionalFlyoutLingerTime());
    co_await Tween::AnchoredY(card, kAway, 0.5f);
  }
  // Moved into a local first, so that nothing of this window is needed for the call after Close.
  const Action then = std::exchange(onAnimationComplete_, nullptr);
  Close();
  then();
}

// Needs at least one icon, which Play checks. The flights overlap and only the last is awaited; as
// all take equally long, the others have landed by then. Three icons with a duration of 1 start at
// 0, 0.2 and 0.4 seconds, and the last lands at 2.9.
Routine GVQEventPointsGainAnimator::FlyIcons() {
  radialRay->SetActive(true);
  pointsIconRootTransform->SetActive(true);
  PlaySound(GeneralClip::LevelComplete);
  Tween::Scale(pointsIconParent, 1, 1);
  Tween::Scale(radialRay, 0, 0.5f).SetDelay(1.1f);
  for (int index = 0; index < icons_ - 1; ++index) {
    FlyIcon(index);
    co_await Seconds(0.2);
  }
  co_await FlyIcon(icons_ - 1);
  radialRay->SetActive(false);
  pointsIconRootTransform->SetActive(false);
}

Tween GVQEventPointsGainAnimator::FlyIcon(int index) {
  SceneObject* const holder =
      SceneObject::Make(Concat("PointIconParent_", index), pointsIconRootTransform);
  holder->SetScale(symbolScale);
  // With the size of the icon on the card, and its scale at the end of the flight, the flying one
  // lands exactly as large as its target.
  holder->SetSize(pointIconImage->object()->size());
  auto* const icon = holder->Add<Image>();
  const std::string type = eventHandler ? eventHandler->EventType() : "";
  icon->SetSprite(type == "AttackMadness" ? flyIconAttack
                  : type == "RaidMadness" ? flyIconRaid
                                          : nullptr);
  icon->SetKeepAspect(true);

  const SceneObject* const to = pointIconImage->object();
  // Each icon stands for 1.5 seconds before it leaves. Sideways and upward motion have their own
  // easing, which bends the path.
  return Sequence(this)
      .Wait(1.5f)
      .Append(Tween::WorldX(holder, to->worldPosition().x, duration).SetEase(easeX))
      .Join(Tween::WorldY(holder, to->worldPosition().y, duration).SetEase(curveY))
      .Join(Tween::Scale(holder, to->scale(), duration))
      .Call(holder, [holder] {
        PlaySound("Dig");
        holder->Destroy();
      });
}

Tween GVQEventPointsGainAnimator::PresentReward() {
  SceneObject* const icon = rewardIconImage->object();
  SceneObject* const copy = SceneObject::Copy(icon, pointsIconParent->parent());
  copy->SetWorldPosition(icon->worldPosition());
  // Hidden once the copy is in its place, so that the reward seems to leave the card rather than
  // to double.
  icon->SetActive(false);
  PlaySound(GeneralClip::ChapterComplete);
  return Sequence(this)
      .Append(Tween::MoveWorld(copy, pointsIconRootTransform->worldPosition(), 0.7f))
      .Join(Tween::Scale(copy, 3, 0.5f));
}

void GVQEventPointsGainAnimator::Close() {
  // There may be no board, for instance when the window was opened outside a level.
  if (WordRegion* const board = WordRegion::instance()) board->RemoveLevelCompleteBlocker(kBlocker);
  KVQWindow::CloseWindow(object());
}
