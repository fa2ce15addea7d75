/*
 * Settles the stars after a level was given up. SetupStars works out the loss and shows either the
 * two choices or a plain next button. Losing the stars takes them from the chest and then animates
 * the bar, while a watched video closes the window without a deduction. Each of these ways ends in
 * HandleWindowClose, which loads the game scene again.
 */
#include "games/pairs/endings/PSQLevelCompleteFailPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/endings/ChestStars.h"
#include "ui/windows/CloseOnce.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQLevelCompleteFailPopup, Component) {
  REQUIRED(starBar, keepStarsButton, loseStarsButton, loseStarsText, nextButton);
}

// A full chest, which a kill has kept from opening, is his: it waits for the next level he wins.
void PSQLevelCompleteFailPopup::SetupStars(int points) {
  // A level that brought 30 points costs 12 stars if the chest holds only 12.
  gainedStars = Chest().IsCompleted() ? 0 : std::min(points, Chest().CurrentStars);
  loseStarsText->SetText(Concat("-", gainedStars));  // the chest may hold fewer than were won
  for (SceneObject* const choice : {keepStarsButton->object(), loseStarsButton->object()})
    choice->SetActive(gainedStars > 0);
  nextButton->object()->SetActive(gainedStars == 0);
  starBar->InitStarProgess();
}

void PSQLevelCompleteFailPopup::OnStart() {
  loseStarsButton->clicked.Add(this, &PSQLevelCompleteFailPopup::OnClick_LoseStars);
  nextButton->clicked.Add(this, &PSQLevelCompleteFailPopup::HandleWindowClose);
  keepStarsButton->onResponse = {this, [this](bool watched) {
                                   if (watched) HandleWindowClose();
                                 }};
}

void PSQLevelCompleteFailPopup::OnClick_LoseStars() {
  keepStarsButton->SetInteractable(false);
  loseStarsButton->SetInteractable(false);
  // The chest changes before the bar moves, for CountStars runs from the count remembered in
  // SetupStars to what the chest holds by then.
  PSQTreasureChestController::Instance()->AddStarProgress(-gainedStars, false);
  StartRoutine(LoseStars());
}

Routine PSQLevelCompleteFailPopup::LoseStars() {
  co_await Seconds(0.5);
  starBar->CountStars();
  // The count's 0.8 seconds and one more to read the result.
  co_await Seconds(ChestStarBar::ANIM_PROGRESS_DURATION + 1);
  HandleWindowClose();
}

void PSQLevelCompleteFailPopup::HandleWindowClose() {
  // Two buttons and the routine lead here, and only the first to close the window may load the
  // scene.
  if (!CloseOnce(this)) return;
  loseStarsButton->SetInteractable(false);
  MetaGame().LoadScene(SceneType::Game, false);
  AdsUIController::ShowBetweenLevels();
}

}  // namespace KVQ::Pairsnap
