/*
 * Holds the short flyout that names a strike and the bubbles that explain one. A bubble is first
 * given its target, the objects to lift and its shade by ShowFTUX(); Appear() then shows it,
 * places it and opens the mask with those values. While the bubble is visible, OnUpdate() places
 * it again each frame, and each kind has its own Place(). Close() and OnDisabled() both release
 * the mask, and a flag keeps that from happening twice.
 */
#include "events/lightning/LightningFlyouts.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningLevelsUIController.h"
#include "events/lightning/LightningWordsHandler.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/tutorials/FtuxTooltip.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

DESCRIBE(WGLightningProgressPopup, Popup) {
  REQUIRED(windowGroup, lightningIcon, text, lightningWordsSp, lightningLevelsSp);
}
DESCRIBE(LightningBubble, Component) {
  REQUIRED(lightningButton, continueButton, screenButton, window);
}
DESCRIBE(WGLightningLevelsFTUXFlyout, LightningBubble) {
  FIELDS(tooltipPick);
}
DESCRIBE(WGLightningLevelsFTUXFlyoutV2, WGLightningLevelsFTUXFlyout) {}
DESCRIBE(WGLightningWordsFTUXFlyout, LightningBubble) {
  REQUIRED(tooltipPick);
}

// ---- the strike ----

void WGLightningProgressPopup::Setup(LightningEvents e) {
  const bool word = e == LightningEvents::LightningWords;
  lightningIcon->SetSprite(word ? lightningWordsSp : lightningLevelsSp);
  text->SetText(word ? Localization::Localize("lightning_word_struck_upper", "LIGHTNING WORD!")
                     : Localization::Localize("lightning_level_struck_upper", "LIGHTNING LEVEL!"));
}

void WGLightningProgressPopup::OnEnabled() {
  constexpr float kHeight = 300, kFall = 0.125f;
  Tween::AnchoredY(windowGroup, 0, kFall).From(kHeight).SetEase(Ease::kLinear);
  After(DEFAULT_POPUP_DURATION_IN_SECONDS, "close", {this, &WGLightningProgressPopup::ClosePopup});
}

// ---- every bubble ----

void LightningBubble::OnCreated() {
  window->SetActive(false);
  lightningButton->clicked.Add(this, [this] {
    // The bubble and its mask go before the button's own action, so the popup that it opens does
    // not come up under them.
    Close();
    OnClick_LightningButton();
  });
  continueButton->clicked.Add(this, &LightningBubble::Close);
  screenButton->clicked.Add(this, &LightningBubble::Close);
}

Routine LightningBubble::Appear() {
  co_await Seconds(0.3);  // the buttons of the level find their places
  window->SetActive(true);
  // Placed in the same step that makes it active, so it does not start to grow at an old position.
  Place();
  Tween::Scale(window, 1, 0.25f).From(Vec2{0.85f, 0.85f}).SetEase(Ease::kOutBack);

  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  // Without a mask the bubble still appears, and overlayOpen_ stays false, so closing leaves the
  // overlay alone.
  if (!overlay) co_return;
  overlayOpen_ = true;
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, shade_}, 0.25f, 0.15f);
  // The bubble itself joins the objects to lift, or the mask would lie over its buttons as well.
  std::vector<SceneObject*> lifted(lifted_.begin(), lifted_.end());
  lifted.push_back(object());
  overlay->ShowOverlay(lifted);
}

void LightningBubble::CloseOverlay() {
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  // The flag is cleared even if the overlay is gone by now. When Close() is followed by
  // OnDisabled(), the second call ends here and cannot close a mask that someone else has opened
  // since.
  if (!std::exchange(overlayOpen_, false) || !overlay) return;
  overlay->SetBlockRaycasts(false);
  overlay->CloseOverlay();
}

void LightningBubble::Close() {
  CloseOverlay();
  KVQWindow::CloseWindow(object());
  // The callback is taken out before it runs, so a later Close() does not run it again. It comes
  // last, when the mask is released and the window has been told to close.
  std::exchange(onClose, nullptr)();
}

// It stays at what it explains when that moves with the screen's shape.
void LightningBubble::OnUpdate() {
  if (window->active()) Place();
}

// The back key closes it, too.
void LightningBubble::OnDisabled() {
  // Only the mask is released on this path; onClose is not called.
  CloseOverlay();
}

// ---- of a struck level ----

void WGLightningLevelsFTUXFlyout::ShowFTUX(SceneObject* eventButton, Action then) {
  targetTransform = eventButton;
  lifted_ = {eventButton};
  // With a shade of 0 the mask is invisible but still blocks touches outside the lifted objects.
  shade_ = LightningLevelsUIController::useRevisedUX() ? 0.3f : 0;
  onClose = std::move(then);
}

void WGLightningLevelsFTUXFlyout::OnClick_LightningButton() {
  if (LightningLevelsEventHandler* const handler = LightningLevelsEventHandler::Instance)
    handler->ShowLightningPopup();
}

void WGLightningLevelsFTUXFlyout::Place() {
  constexpr float kAbove = 200;
  // If the target is gone, the bubble stays where it last stood.
  if (!targetTransform) return;
  const Vec2 target = targetTransform->worldPosition();
  // The window follows the target's height and keeps its own x, while the tail follows the
  // target's x and keeps its height. The bubble thus stays put sideways and only its tail points.
  window->SetWorldPosition({window->worldPosition().x, target.y + kAbove});
  tooltipPick->SetWorldPosition({target.x, tooltipPick->worldPosition().y});
}

// The panel stands so high that the bubble belongs below it, with its tail up.
void WGLightningLevelsFTUXFlyoutV2::Place() {
  if (!targetTransform) return;
  FtuxTooltip& tip = *Get<FtuxTooltip>();
  // Reposition() comes first, because the lines below then replace the heights of the box and the
  // tail.
  tip.Reposition(targetTransform->worldPosition());
  SceneObject &box = *tip.bubble->box, &pick = *tip.bubble->pick;
  // Measured downward from the target's middle. For a target 100 high, a tail of 20 and a box of
  // 60, the tip is at -50, the tail is set at -70 and the box at -100.
  const float tipAt = -targetTransform->height() / 2, top = tipAt - pick.height();
  box.SetPosition({box.position().x, top - box.height() / 2});
  pick.SetRotation(180);
  pick.SetPosition({pick.position().x, top});
}

// ---- of a struck word ----

void WGLightningWordsFTUXFlyout::ShowFTUX(const std::vector<Ref<SceneObject>>& wordEffects,
                                          SceneObject* firstLetter, SceneObject* board) {
  lifted_ = wordEffects;
  shade_ = 0.75f;
  firstLetter_ = firstLetter;
  board_ = board;
}

void WGLightningWordsFTUXFlyout::OnClick_LightningButton() {
  if (LightningWordsHandler* const handler = LightningWordsHandler::Instance)
    handler->ShowLightningWordsPopup();
}

// Above the word where the board has room, else below all of it; towards the middle of the screen.
void WGLightningWordsFTUXFlyout::Place() {
  constexpr float kPickInset = 80, kMargin = 24;
  if (!firstLetter_ || !board_) return;
  const Rect letter = firstLetter_->worldRect(), screen = Screen::safe();
  const Vec2 size = window->size();
  const float middle = screen.centre().x, aside = letter.centre().x - middle;
  float x = 0;
  // A letter within a quarter of the bubble's width from the middle leaves the bubble centred.
  // Further out, the bubble shifts so that the letter is 80 from its edge: with a width of 600 and
  // a letter 300 to the left, x is -300 + 300 - 80 = -80.
  if (aside < -size.x / 4) x = aside + size.x / 2 - kPickInset;
  if (aside > size.x / 4) x = aside - size.x / 2 + kPickInset;
  // How far the bubble may leave the middle and still keep its margin: on a screen of 1000 with a
  // width of 600 it is 200 - 24 = 176. The lower bound of 0 keeps the limits of the clamp in order
  // when the bubble is wider than the screen.
  const float reach = std::max(0.f, (screen.right() - screen.left() - size.x) / 2 - kMargin);

  // The space that counts is from the top of the first letter to the top of the board. If the
  // bubble is higher than that, it goes below.
  const bool below = size.y > board_->worldRect().top() - letter.top();
  // With a tail of 30 and a bubble 200 high this is 130. Above the word, the bubble is set 130
  // over the letter's top and the tail 100 lower, so 30 over it; below, the same distances run
  // downward from the lowest letter.
  const float away = tooltipPick->height() + size.y / 2;
  float bottom = letter.bottom();  // in a crossword it may run downward
  // Takes the lowest edge of all the flashes, so the bubble does not cover a word that runs down.
  // Flashes that no longer exist are passed over.
  for (const SceneObject* const flash : lifted_)
    if (flash) bottom = std::min(bottom, flash->worldRect().bottom());
  const float y = below ? bottom - away : letter.top() + away;
  window->SetWorldPosition({middle + std::clamp(x, -reach, reach), y});
  tooltipPick->SetRotation(below ? 180 : 0);
  tooltipPick->SetWorldPosition({letter.centre().x, y + (below ? size.y : -size.y) / 2});
}
