/*
 * Plays what the gameplay manager has queued. A move notification takes the front entry of
 * acornAwardedAnimQueue and starts a routine for each line in it, so lines fly side by side while
 * the letters of one line follow each other. Nothing is credited here; the queue holds positions
 * and no amounts. OnStart takes the keys and OnDisabled gives them back.
 */
#include "games/forest/level/GVQManagerGameplayUI.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/BackButtonSceneController.h"
#include "engine/ui/touch/Input.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/level/AcornCounter.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQForestManager.h"
#include "ui/stage/StagePart.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/extra/ExtraWordGameplayIcon.h"

namespace Groveline {

DESCRIBE(GVQManagerGameplayUI, Component) {
  REQUIRED(acornStatView, acornParticleSystem, shieldStatView);
  FUNCTIONS(OnPlayerMoveUpdated);
}

static const StagePart managerGameplayUIPart(kForestGame, StagePart::Counters, 10,
                                             "games/forest/level/Acorns");

void GVQManagerGameplayUI::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, GVQManagerGameplay::PLAYER_MOVE_UPDATED);
  Input::TakeKeys(this, {this, &GVQManagerGameplayUI::OnKey});
  ForestHooks::Get().shieldPlace.Run(*shieldStatView);
}

void GVQManagerGameplayUI::OnDisabled() {
  Input::LeaveKeys(this);
}

// Returns false to leave a press unused, as for other keys or while a window is open.
bool GVQManagerGameplayUI::OnKey(const KeyPress& press) {
  if (press.key != "Back" || BackButtonSceneController::HasWindows()()) return false;
  const bool toForest =
      GVQForestManager::IsFeatureUnlocked() && !PlayerHooks::Get().playingDailyChallenge();
  MetaGame().LoadScene(toForest ? SceneType::Special : SceneType::Lobby, false);
  return true;
}

void GVQManagerGameplayUI::OnPlayerMoveUpdated() {
  auto& moves = GVQManagerGameplay::Instance()->acornAwardedAnimQueue;
  if (moves.empty()) return;
  // FlyAcorns takes its positions by value, because pop_front destroys this entry while the
  // routines still wait between letters.
  for (const auto& [line, positions] : moves.front()) StartRoutine(FlyAcorns(line, positions));
  moves.pop_front();
}

Routine GVQManagerGameplayUI::FlyAcorns(int line, std::vector<int> positions) {
  const WordRegion* const board = WordRegion::instance();
  // ssize is signed. Against size(), a line of -1 would turn into a huge number and end here,
  // before its own branch.
  if (!board || line >= std::ssize(board->lines)) co_return;
  // Without a line there are no cells to start from, so one acorn leaves the icon, however many
  // positions are listed.
  if (line < 0) {
    if (const auto* const icon = Scenes::FindFirst<ExtraWordGameplayIcon>())
      FlyAcornFrom(icon->object());
    co_return;
  }
  const Ref<LineWord> word = board->lines[line];
  for (const int position : positions) {
    // Tested again for each letter, since the word may go away during the wait.
    if (!word) co_return;
    FlyAcornFrom(word->cells[position]->object());
    co_await Seconds(0.1);
  }
}

void GVQManagerGameplayUI::FlyAcornFrom(const SceneObject* origin) {
  acornParticleSystem->SetOrigin(origin);
  acornParticleSystem->PlayParticles(acornStatView->AppleIcon()->worldPosition(), 1, true);
}

}  // namespace Groveline
