#include "games/pairs/endings/PSQLevelCompleteFailPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/endings/ChestStars.h"

namespace KVQ::Pairsnap {

using This = PSQLevelCompleteFailPopup;

static const auto described = Describe<This, Component>("PSQLevelCompleteFailPopup")
                                  .Required("starBar", &This::starBar)
                                  .Required("keepStarsButton", &This::keepStarsButton)
                                  .Required("loseStarsButton", &This::loseStarsButton)
                                  .Required("loseStarsText", &This::loseStarsText)
                                  .Required("nextButton", &This::nextButton);

void This::SetupStars(int points) {
  gainedStars = std::min(points, PSQTreasureChestController::Instance()->CurrentStars);
  loseStarsText->SetText(Concat("-", points));
  for (SceneObject* const choice : {keepStarsButton->object(), loseStarsButton->object()})
    choice->SetActive(gainedStars > 0);
  nextButton->object()->SetActive(gainedStars == 0);
  starBar->InitStarProgess();
}

void This::OnStart() {
  loseStarsButton->clicked.Add(this, &This::OnClick_LoseStars);
  nextButton->clicked.Add(this, &This::HandleWindowClose);
  keepStarsButton->onResponse = {this, [this](bool watched) {
                                   if (watched) HandleWindowClose();
                                 }};
}

void This::OnClick_LoseStars() {
  keepStarsButton->SetInteractable(false);
  loseStarsButton->SetInteractable(false);
  PSQTreasureChestController::Instance()->AddStarProgress(-gainedStars, false);
  StartRoutine(LoseStars());
}

Routine This::LoseStars() {
  co_await Seconds(0.5);
  starBar->CountStars();
  co_await Seconds(ChestStarBar::ANIM_PROGRESS_DURATION + 1);
  HandleWindowClose();
}

void This::HandleWindowClose() {
  if (!CloseOnce(this)) return;
  loseStarsButton->SetInteractable(false);
  MetaGame().LoadScene(SceneType::Game, false);
  ShowAdBetweenLevels();
}

}  // namespace KVQ::Pairsnap
