/*
 * Plays point gains one at a time: icons fly to the progress bar, or the bar alone moves, and then
 * the gain's callback runs. A gain stays at the front of the queue while it plays, which is how a
 * later one knows that it has to wait. Begin starts the front gain, and End removes it and starts
 * the next. An overlay blocks input until the queue is empty.
 */
#include "games/restaurant/events/hud/LDQEventPointsGainAnimator.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "ui/audio/Play.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQEventPointsGainAnimator, Component) {
  REQUIRED(pointsIconCanvasGroup, radialRayTransform, pointsIconRootTransform);
}

// Needs the event display to exist; there is no check for null.
LDQEventProgressBar* LDQEventPointsGainAnimator::EventProgressBar() {
  return LDQEventUIController::Instance()->eventProgressBar;
}

void LDQEventPointsGainAnimator::ShowPointGainAnimation(int qty, Action onAnimationComplete,
                                                        bool onlyAnimateProgressBar) {
  // Nothing to show, so the callback runs at once, even ahead of gains still waiting.
  if (qty <= 0 && !onlyAnimateProgressBar) return onAnimationComplete();
  gains_.push_back({qty, std::move(onAnimationComplete), onlyAnimateProgressBar});
  // Only the first gain starts here; End starts the others.
  if (gains_.size() == 1) Begin();
}

// By timers, which go on should the screen be switched off meanwhile.
void LDQEventPointsGainAnimator::Begin() {
  overlay_ = GameMaskOverlay::Instance();
  if (overlay_) {
    overlay_->SetBlockRaycasts(true);
    overlay_->SetInteractable(false);
    overlay_->ShowOverlay({EventProgressBar()->object(), object()});
  }
  After(0.25f, "begin", [this] {
    if (!gains_.front().onlyBar) return Fly(gains_.front().qty);
    EventProgressBar()->UpdateValue(true);
    // No icons land in this case, so a fixed wait stands in for them before End.
    After(2.1f, "end", {this, &LDQEventPointsGainAnimator::End});
  });
}

void LDQEventPointsGainAnimator::Fly(int qty) {
  // At most ten icons, each worth the whole part of qty / icons. For 37 points the text goes 0, 3,
  // 6 up to 24, and the last icon sets the full 37 through AllLanded, so the remainder is not
  // lost.
  const int icons = std::min(10, qty);
  radialRayTransform->SetActive(true);
  pointsIconRootTransform->SetActive(true);
  Tween::Alpha(pointsIconCanvasGroup->object(), 1, 0.15f).From(0);
  PlaySound("EventPoints");
  for (int i = 0; i < icons; ++i) {
    FlyIcon(i, {this, [=, this] {
                  if (i == icons - 1) return AllLanded(qty);
                  EventProgressBar()->SetPointsGainText(i * (qty / icons));
                }});
  }
}

void LDQEventPointsGainAnimator::FlyIcon(int index, Action landed) {
  const Image& pointIcon = *EventProgressBar()->pointIconImage;
  SceneObject* const holder =
      SceneObject::Make(Concat("PointIconParent_", index), pointsIconRootTransform);
  holder->SetSize({});
  holder->MoveToBack();  // the next to leave lies on top
  SceneObject* const icon = SceneObject::Copy(pointIcon.object(), holder);
  icon->SetAnchor({0.5f, 0.5f});
  icon->SetAnchored({});
  icon->SetSize({400, 260});
  icon->SetScale(1);

  // Icons leave 0.2 s apart and fly for 1 s, so the tenth leaves at 1.8 s and lands at 2.8 s. The
  // holder travels and shrinks while the icon inside swings 250 to the left and back, between 0.3
  // s and 1 s, reaching the centre just as the holder arrives.
  const float start = static_cast<float>(index) * 0.2f;
  const Vec2 target = pointIcon.object()->worldPosition();
  Sequence(this)
      .Insert(start, Tween::MoveWorld(holder, target, 1).SetEase(Ease::kInQuad))
      .Insert(start, Tween::Scale(holder, 0, 1).SetEase(Ease::kInQuad))
      .Insert(start + 0.3f, Tween::AnchoredX(icon, -250, 0.35f).SetEase(Ease::kOutCirc))
      .Insert(start + 0.65f, Tween::AnchoredX(icon, 0, 0.35f).SetEase(Ease::kInCirc))
      .OnComplete([this, holder, landed] {
        OnIndividualPointIconAnimComplete(holder);
        landed();
      });
}

void LDQEventPointsGainAnimator::OnIndividualPointIconAnimComplete(SceneObject* pointObj) {
  pointObj->Destroy();
  PlaySound("EventPointLands");
  Tween::PunchScale(EventProgressBar()->pointIconImage->object(), {0.125f, 0.125f}, 0.1f);
}

void LDQEventPointsGainAnimator::AllLanded(int qty) {
  radialRayTransform->SetActive(false);
  pointsIconRootTransform->SetActive(false);
  EventProgressBar()->SetPointsGainText(qty);
  // The bar fills 0.6 s after the last landing, and End follows 0.4 s after that.
  After(0.6f, "fill", [] { EventProgressBar()->UpdateValue(true); });
  After(1, "end", {this, &LDQEventPointsGainAnimator::End});
}

void LDQEventPointsGainAnimator::End() {
  // Copied out because the pop destroys the entry. The callback runs last, when the queue and
  // overlay are settled, so it may queue another gain or open a window.
  const Action then = gains_.front().then;
  gains_.pop_front();
  if (playing()) {
    Begin();
  } else if (overlay_) {
    overlay_->SetInteractable(true);
    overlay_->CloseOverlay();
  }
  then();
}

}  // namespace Larderlux
