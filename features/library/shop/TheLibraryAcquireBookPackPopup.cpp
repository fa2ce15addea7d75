#include "features/library/shop/TheLibraryAcquireBookPackPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/shop/TheLibraryAcquireBooksPopup.h"
#include "ui/audio/WGAudioController.h"
#include "ui/audio/WGSoundController.h"
#include "ui/windows/KVQWindow.h"

using This = TheLibraryAcquireBookPackPopup;
static const auto described = Describe<This, Component>("TheLibraryAcquireBookPackPopup")
                                  .Required("addedScoreText", &This::addedScoreText)
                                  .Required("buttonText", &This::buttonText)
                                  .Required("libraryScoreView", &This::libraryScoreView)
                                  .Required("button", &This::button)
                                  .Required("starParticles", &This::starParticles)
                                  .Required("bookDisplays", &This::bookDisplays);

void This::OnCreated() {
  buttonText->SetText(Localization::Localize("reveal_upper", "REVEAL"));
  button->clicked.Add(this, &This::OnClick_Reveal);
  Get<KVQWindow>()->Action_OnClose = [] { TheLibraryAcquireBooksPopup::Open(false); };
}

void This::Setup(const Books& books) {
  for (size_t i = 0; i < bookDisplays.size(); ++i) {
    bookDisplays[i]->object()->SetActive(i < books.size());
    bookDisplays[i]->ShowFace(false);
    if (i < books.size()) bookDisplays[i]->Setup(*books[i]);
  }
}

void This::OnClick_Reveal() {
  button->SetInteractable(false);
  buttonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
  button->clicked.Clear();
  button->clicked.Add(this, &This::OnClick_Collect);
  libraryScoreView->SetActive(true);
  StartRoutine(Reveal());
}

Routine This::Reveal() {
  for (const Ref<LibraryBookDisplay>& view : bookDisplays) {
    if (!view->GetBookInfo()) continue;
    co_await Tween::Shake(view->object(), 10, 0.75f, 100, Shaking::kSteady);
    view->ShowFace(true);
    if (auto* const audio = WGAudioController::Instance())
      audio->sound->PlayGeneralSound(GeneralClip::ExtraWordFound);
    const Tween punch = Tween::PunchScale(view->object(), {0.1f, 0.1f}, 0.5f, 0);
    co_await punch;
    addedLibraryScore += TheLibraryLogic::BookEcon[view->GetBookInfo()->Rarity].LibraryValue;
    addedScoreText->SetText(Format("+{0}", addedLibraryScore));
    co_await Seconds(0.2);
  }
  DoPostRevealEffects();
  button->SetInteractable(true);
}

void This::DoPostRevealEffects() {
  for (const Ref<LibraryBookDisplay>& view : bookDisplays) {
    if (!view->GetBookInfo() || view->GetBookInfo()->Rarity != BookRarity::SuperRare) continue;
    for (const Ref<SceneObject>& star : view->GetStarObjects())
      if (star->active()) SceneObject::Copy(starParticles, star);
  }
}

void This::OnClick_Collect() {
  KVQWindow::CloseWindow(object());
}
