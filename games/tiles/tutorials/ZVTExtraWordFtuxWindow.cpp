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

using This = ZVTExtraWordFtuxWindow;
static const auto described = Describe<This, Component>("ZVTExtraWordFtuxWindow")
                                  .Required("continueButton", &This::continueButton)
                                  .Required("ftuxCurrentWord", &This::ftuxCurrentWord)
                                  .Required("ftuxIntro", &This::ftuxIntro)
                                  .Required("ftuxOutro", &This::ftuxOutro)
                                  .Required("wordRegionMask", &This::wordRegionMask)
                                  .Required("arrow", &This::arrow)
                                  .Required("wordText", &This::wordText);

static constexpr int kAboveWindows = 40;

static Ref<This> showingWord;  // gone with the window, however that ends

bool This::ShowingCurrentWordUI() {
  return showingWord.get();
}

void This::ShowFtuxIntro(const std::string& word) {
  showingWord = this;
  TargetLetter = nullptr;
  wordText->SetText(word);
  continueButton->clicked.Add(this, &This::PlayExtraWordAnim);
  ftuxIntro->SetActive(true);
}

void This::OnStart() {
  const ZVTTextPreview* const preview = ZVTTextPreview::Instance();
  if (!preview) return KVQWindow::CloseWindow(object());
  ftuxCurrentWord->SetSize(preview->backgroundRT->size());
  ftuxCurrentWord->SetWorldPosition(preview->object()->worldPosition());
}

void This::PlayExtraWordAnim() {
  continueButton->clicked.Remove(this);
  continueButton->object()->SetActive(false);
  StartRoutine(StartExtraWordAnim());
}

Routine This::StartExtraWordAnim() {
  co_await Seconds(0.5);
  if (TargetLetter) {
    TargetLetter->GetAbove<Cell>()->SetText();
    PlayAnimation(ftuxCurrentWord, TargetLetter, ZVTFtuxController::Instance()->DefferedShowHint);
  }
  const Ref<SceneObject> flying = TargetLetter;  // a later letter may take its place there
  ftuxIntro->SetActive(false);
  co_await Seconds(0.5);
  TargetLetter = flying;
  ShowFtuxOutro();
}

void This::PlayAnimation(const SceneObject* origin, SceneObject* target, Action OnAnimFinished) {
  target->SetWorldPosition(origin->worldPosition());
  const KestrelUtils* const shared = KestrelUtils::instance();
  const Ref<SceneObject> trail = shared && shared->tileTrailEffect
                                     ? SceneObject::Copy(shared->tileTrailEffect, target)
                                     : nullptr;
  auto* const canvas = target->GetOrAdd<Canvas>();
  const int order = canvas->order();
  canvas->SetOrder(kAboveWindows);
  Sequence(target).Append(Tween::Move(target, {}, 0.5f)).Wait(0.05f).Call([=] {
    canvas->SetOrder(order);
    if (trail) trail->Destroy();
    Guard::Call(OnAnimFinished);
  });
}

void This::ShowFtuxOutro() {
  continueButton->clicked.Add(this, &This::Close);
  continueButton->object()->SetActive(true);
  ftuxCurrentWord->SetActive(false);
  showingWord = nullptr;
  ZVTTextPreview::Instance()->FadeOut();

  const Rect region = ZVTWordRegion::Instance()->object()->worldRect();
  wordRegionMask->SetSize(region.size());
  wordRegionMask->SetWorldPosition(region.centre());
  arrow->SetActive(TargetLetter.get());
  if (TargetLetter) {
    const Rect cell = TargetLetter->parent()->worldRect();
    arrow->SetWorldPosition(cell.centre() - Vec2{0, cell.size().y / 2});
  }
  ftuxOutro->SetActive(true);
}

void This::Close() {
  ZVTFtuxController::Instance()->CompleteExtraWordFtux();
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Tilewhirl
