#pragma once
// Knows in which mode the player plays, and starts that mode's level whenever the game scene has
// loaded. It lives through lobby and game.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "games/rescue/modes/PWQGameMode.h"

namespace Pawlexa {

enum class PawlexaGameMode { ChapterMode, DailyChallenge };

class PawlexaController : public KestrelSingleton<PawlexaController> {
 public:
  PWQGameMode* currentGame();
  void LoadGame(PawlexaGameMode mode);
  void OnSceneChange(SceneType scene);

 private:
  void InitKestrelSingleton() override;
  Routine LoadOnceFree();

  PWQChapterMode chapterMode;
  PWQDailyChallenge dailyChallenge;
  PawlexaGameMode currentMode = PawlexaGameMode::ChapterMode;
  RoutineHandle loading_;
};

inline PWQGameMode& Mode() {
  return *PawlexaController::Instance()->currentGame();
}

}  // namespace Pawlexa
