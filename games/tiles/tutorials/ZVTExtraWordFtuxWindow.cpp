/*
 * Runs the lesson on the first extra word in two parts. The intro shows the word and waits for the
 * button; PlayExtraWordAnim then lets the earned letter fly from the word to its cell, and the
 * outro marks the answer region and points an arrow at that cell. TargetLetter is shared:
 * ZVTFtuxController sets it when the letter is granted, and the window works without it as well.
 * The button serves both parts, so its listener is exchanged between them.
 */
#include "games/tiles/tutorials/ZVTExtraWordFtuxWindow.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/tutorials/ZVTFtuxController.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/Cell.h"
#include "words/board/KestrelUtils.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTExtraWordFtuxWindow, Component) {
  REQUIRED(continueButton, ftuxCurrentWord, ftuxIntro, ftuxOutro, wordRegionMask, arrow, wordText);
}

static constexpr int kAboveWindows = 40;

static Ref<ZVTExtraWordFtuxWindow> showingWord;  // gone with the window, however that ends

bool ZVTExtraWordFtuxWindow::ShowingCurrentWordUI() {
  return showingWord.get();
}

void ZVTExtraWordFtuxWindow::ShowFtuxIntro(const std::string& word) {
  showingWord = this;
  // The target is static and outlives a window, so one from an earlier lesson is cleared here.
  TargetLetter = nullptr;
  wordText->SetText(word);
  continueButton->clicked.Add(this, &ZVTExtraWordFtuxWindow::PlayExtraWordAnim);
  ftuxIntro->SetActive(true);
}

void ZVTExtraWordFtuxWindow::OnStart() {
  const ZVTTextPreview* const preview = ZVTTextPreview::Instance();
  // Without the preview there is nothing to lay the word over, so the window closes again.
  if (!preview) return KVQWindow::CloseWindow(object());
  ftuxCurrentWord->SetSize(preview->backgroundRT->size());
  Place();
}

// All follows what it stands at when that moves with the screen's shape.
void ZVTExtraWordFtuxWindow::Place() {
  const ZVTTextPreview* const preview = ZVTTextPreview::Instance();
  if (!preview) return;
  ftuxCurrentWord->SetWorldPosition(preview->object()->worldPosition());
  // Mask and arrow belong to the outro and are left alone until it shows.
  if (!ftuxOutro->active()) return;
  const Rect region = ZVTWordRegion::Instance()->object()->worldRect();
  wordRegionMask->SetSize(region.size());
  wordRegionMask->SetWorldPosition(region.centre());
  if (!TargetLetter) return;
  const Rect cell = TargetLetter->parent()->worldRect();
  // The arrow stands at the middle of the cell's lower edge: a centre at y 200 and a height of 80
  // give y 160.
  arrow->SetWorldPosition(cell.centre() - Vec2{0, cell.size().y / 2});
}

void ZVTExtraWordFtuxWindow::PlayExtraWordAnim() {
  // Otherwise this listener would still be there when the button returns with Close, and one click
  // would start the flight again as well.
  continueButton->clicked.Remove(this);
  continueButton->object()->SetActive(false);
  StartRoutine(StartExtraWordAnim());
}

Routine ZVTExtraWordFtuxWindow::StartExtraWordAnim() {
  co_await Seconds(0.5);
  if (TargetLetter) {
    // The cell must be given its text before the flight, as that letter is what is seen flying.
    TargetLetter->GetAbove<Cell>()->SetText();
    PlayAnimation(ftuxCurrentWord, TargetLetter, ZVTFtuxController::Instance()->DefferedShowHint);
  }
  const Ref<SceneObject> flying = TargetLetter;  // a later letter may take its place there
  ftuxIntro->SetActive(false);
  co_await Seconds(0.5);
  TargetLetter = flying;
  ShowFtuxOutro();
}

void ZVTExtraWordFtuxWindow::PlayAnimation(const SceneObject* origin, SceneObject* target,
                                           Action OnAnimFinished) {
  // The letter jumps to the origin, and the tween then brings its local position back to zero,
  // which is its place within the cell.
  target->SetWorldPosition(origin->worldPosition());
  const KestrelUtils* const shared = KestrelUtils::instance();
  const Ref<SceneObject> trail = shared && shared->tileTrailEffect
                                     ? SceneObject::Copy(shared->tileTrailEffect, target)
                                     : nullptr;
  auto* const canvas = target->GetOrAdd<Canvas>();
  // The sorting order is remembered and put back on landing; otherwise the letter would stay above
  // the windows.
  const int order = canvas->order();
  canvas->SetOrder(kAboveWindows);
  // The callback comes after 0.5 of flight and 0.05 of rest, so about 0.55 in all, just after
  // StartExtraWordAnim has waited its 0.5 and opened the outro.
  Sequence(target).Append(Tween::Move(target, {}, 0.5f)).Wait(0.05f).Call([=] {
    canvas->SetOrder(order);
    if (trail) trail->Destroy();
    Guard::Call(OnAnimFinished);
  });
}

void ZVTExtraWordFtuxWindow::ShowFtuxOutro() {
  continueButton->clicked.Add(this, &ZVTExtraWordFtuxWindow::Close);
  continueButton->object()->SetActive(true);
  ftuxCurrentWord->SetActive(false);
  // Must come before FadeOut: while ShowingCurrentWordUI is true the preview is not to fade.
  showingWord = nullptr;
  ZVTTextPreview::Instance()->FadeOut();
  // Without a letter the outro still shows, only without its arrow.
  arrow->SetActive(TargetLetter.get());
  ftuxOutro->SetActive(true);
  // Mask and arrow were skipped while the outro was off, so they are placed now instead of at the
  // next update.
  Place();
}

void ZVTExtraWordFtuxWindow::Close() {
  // The lesson is recorded as finished and saved before its window goes.
  ZVTFtuxController::Instance()->CompleteExtraWordFtux();
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Tilewhirl
