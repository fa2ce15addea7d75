/*
 * Slides a panel in, lets the won tile fly into it, then shows either how many letters the box
 * holds or the button that opens a full one. Arrive runs these steps in order, and UpdateUI
 * chooses the final state. While the box is not full, a named timer closes the window; a full box
 * waits for a tap or for the end of the level, and both go through OpenBox to the box popup.
 * Loading another scene can start the same timer.
 */
#include "features/alphabet/WGAlphabetCollectionFlyout.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "common/CUtils.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "words/flow/MainController.h"

#include <algorithm>

DESCRIBE(WGAlphabetCollectionFlyout, Component) {
  REQUIRED(panel, progress, complete, flyToPos, progressSlider, sliderLabel, completeButton);
}

static constexpr float kSlide = 0.5f, kAway = 300;
static constexpr int kAboveFlyouts = 30;
static constexpr std::string_view kClose = "close";

void WGAlphabetCollectionFlyout::OnStart() {
  if (!Alphabet2Manager::Instance()) return KVQWindow::CloseWindow(object());
  if (MainController* const level = MainController::instance())
    level->onLevelComplete.Add(this, &WGAlphabetCollectionFlyout::onLevelComplete);
  SceneDictator::Instance()->OnSceneLoaded.Add(this,
                                               &WGAlphabetCollectionFlyout::onAnotherSceneLoaded);
  completeButton->clicked.Add(this, [this] {
    OpenBox();
    KVQWindow::CloseWindow(object());
  });
  StartRoutine(Arrive());
}

Routine WGAlphabetCollectionFlyout::Arrive() {
  // The manager's count already includes the tile that is about to fly. With 5 letters in the box
  // the panel comes in showing 4, and turns to 5 in UpdateUI after the landing.
  PlayAnimation ? ShowCount(std::ssize(Alphabet().GetCurrentCollectionBox()) - 1) : UpdateUI();
  co_await Tween::MoveY(panel, 0, kSlide).From(kAway).SetEase(Ease::kOutBack);
  if (!PlayAnimation) co_return;
  co_await FetchTile();
  UpdateUI();
}

Routine WGAlphabetCollectionFlyout::FetchTile() {
  const Ref<SceneObject> tile = Alphabet().currentAlphabetTileObject;
  if (!tile) co_return;
  // Size and place are read before the tile changes its parent and anchor, and put back
  // afterwards, so that it starts its flight from where the player last saw it.
  const Vec2 size = tile->size(), from = tile->worldPosition(), to = flyToPos->worldPosition();
  tile->SetParent(flyToPos);
  tile->SetAnchor({0.5f, 0.5f});
  tile->SetSize(size);
  tile->SetWorldPosition(from);
  tile->GetOrAdd<Canvas>()->SetOrder(kAboveFlyouts);
  // Runs alongside the flight and takes as long. A tile 120 wide shrinks to half its size for a
  // slot of 60.
  Tween::Scale(tile, flyToPos->width() / size.x, 0.5f);
  const Tween flight = Tween::Path(tile, {CUtils::GetMiddlePoint(from, to, -90), to}, 0.5f);
  co_await flight;
  if (tile) tile->Destroy();
  Tween::PunchScale(flyToPos, {0.25f, 0.25f}, 0.3f, 2);
  PlaySound("Progress Update");
}

void WGAlphabetCollectionFlyout::ShowCount(int letters) {
  constexpr int kFull = Alphabet2Manager::tilesPerCollectionBox;
  // Arrive passes -1 when the box is empty, which must show as 0.
  letters = std::clamp(letters, 0, kFull);
  progress->SetActive(true);
  complete->SetActive(false);
  progressSlider->SetFill(static_cast<float>(letters) / kFull);
  sliderLabel->SetText(Format("{0}/{1}", letters, kFull));
}

void WGAlphabetCollectionFlyout::UpdateUI() {
  if (Alphabet().IsCollectionBoxFull()) {
    progress->SetActive(false);
    return complete->SetActive(true);
  }
  ShowCount(std::ssize(Alphabet().GetCurrentCollectionBox()));
  if (!HasTimer(kClose)) CloseAfterDelay(delayBeforeClose);
}

void WGAlphabetCollectionFlyout::OpenBox() {
  // The end of a level leads here whatever the count, so a box that is not yet full has to be
  // turned away.
  if (Alphabet().IsCollectionBoxFull()) MetaGame().ShowNext<WGAlphabetCollectionBoxPopup>();
}

// ---- leaving ----

void WGAlphabetCollectionFlyout::CloseAfterDelay(float seconds) {
  After(seconds, kClose, {this, [this] {
                            Tween::MoveY(panel, kAway, kSlide).OnComplete(this, [this] {
                              KVQWindow::CloseWindow(object());
                            });
                          }});
}

void WGAlphabetCollectionFlyout::onLevelComplete() {
  // A tap in the second before the timer fires would open the box as well. The panel starts to
  // leave at 1.25 s, after the box has been asked for at 1 s.
  completeButton->SetInteractable(false);
  After(1, "open", {this, &WGAlphabetCollectionFlyout::OpenBox});
  CloseAfterDelay(1.25f);
}

void WGAlphabetCollectionFlyout::onAnotherSceneLoaded(SceneType scene) {
  if (scene != SceneType::Game || Alphabet().IsCollectionBoxFull()) CloseAfterDelay(0.1f);
}
