/*
 * Reveals the books of a pack in one animated sequence and adds up what they are worth to the
 * library. Setup lays the books face down. A single button serves twice: the first tap starts the
 * reveal, and once the sequence is over the second one closes the popup. The close action of the
 * window then brings the shop back.
 */
#include "features/library/shop/TheLibraryAcquireBookPackPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/TheLibraryUI.h"
#include "features/library/shop/TheLibraryAcquireBooksPopup.h"
#include "ui/audio/Play.h"

DESCRIBE(TheLibraryAcquireBookPackPopup, Popup) {
  REQUIRED(addedScoreText, buttonText, libraryScoreView, button, starParticles, bookDisplays);
}

void TheLibraryAcquireBookPackPopup::OnCreated() {
  buttonText->SetText(Localization::Localize("reveal_upper", "REVEAL"));
  button->clicked.Add(this, &TheLibraryAcquireBookPackPopup::OnClick_Reveal);
  // The shop closes itself when it opens this popup, so without this action the player would not
  // return to it.
  Get<KVQWindow>()->Action_OnClose = [] {
    LibraryWindowManager::Show<TheLibraryAcquireBooksPopup>();
  };
}

void TheLibraryAcquireBookPackPopup::Setup(const Books& books) {
  // Goes by the displays, not the books: with 3 books and 5 displays the last 2 are hidden and get
  // no book.
  for (size_t i = 0; i < bookDisplays.size(); ++i) {
    bookDisplays[i]->object()->SetActive(i < books.size());
    bookDisplays[i]->ShowFace(false);
    if (i < books.size()) bookDisplays[i]->Setup(*books[i]);
  }
}

void TheLibraryAcquireBookPackPopup::OnClick_Reveal() {
  // Stays locked until the last step of Reveal, so that no tap can close the popup halfway.
  button->SetInteractable(false);
  buttonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
  // Without this the second tap would start the reveal again besides closing the popup.
  button->clicked.Clear();
  button->clicked.Add(this, &TheLibraryAcquireBookPackPopup::OnClick_Collect);
  libraryScoreView->SetActive(true);
  Reveal();
}

// A sequence loses no time between its steps, however slow the phone is.
void TheLibraryAcquireBookPackPopup::Reveal() {
  Sequence steps(this);
  for (LibraryBookDisplay* const view : bookDisplays) {
    // A display that was given no book adds no steps, so the sequence has no empty pause for it.
    if (!view->GetBookInfo()) continue;
    // The steps run in the order they are appended: shake, turn, bounce, score, pause. The score
    // thus grows only after its book has been seen.
    steps.Append(Tween::Shake(view->object(), 10, 0.75f, 100, Shaking::kSteady))
        .Call([view] {
          view->ShowFace(true);
          PlaySound(GeneralClip::ExtraWordFound);
        })
        .Append(Tween::PunchScale(view->object(), {0.1f, 0.1f}, 0.5f, 0))
        .Call([this, view] { AddScore(*view->GetBookInfo()); })
        .Wait(0.2f);
  }
  steps.Call([this] {
    DoPostRevealEffects();
    button->SetInteractable(true);
  });
}

void TheLibraryAcquireBookPackPopup::AddScore(const BookInfo& book) {
  // A running total over the pack: values of 10 and 25 show as +10 and then +35.
  addedLibraryScore += TheLibraryLogic::BookEcon[book.Rarity].LibraryValue;
  addedScoreText->SetText(Concat("+", AmountText(addedLibraryScore)));
}

void TheLibraryAcquireBookPackPopup::DoPostRevealEffects() {
  for (const Ref<LibraryBookDisplay>& view : bookDisplays) {
    // Only super rare books get the particles, one copy on each star that is showing.
    if (!view->GetBookInfo() || view->GetBookInfo()->Rarity != BookRarity::SuperRare) continue;
    for (const Ref<SceneObject>& star : view->GetStarObjects())
      if (star->active()) SceneObject::Copy(starParticles, star);
  }
}
