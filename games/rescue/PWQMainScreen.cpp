/*
 * Places the game's parts in the lobby and keeps the level number on it current. The static stage
 * parts and the door are not named again below; constructing them is their whole use. Play goes
 * through PawlexaController into chapter mode, while the shelter opens as an overlay scene.
 */
#include "games/rescue/PWQMainScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/modes/PawlexaController.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/Doors.h"

namespace Pawlexa {

DESCRIBE(PWQMainScreen, Component) {
  REQUIRED(levelText);
  FUNCTIONS(OnPlayButtonClicked);
}

static const StagePart motto(kPawlexa, StagePart::Motto, 0, "games/rescue/Motto");
static const StagePart mainScreenLives(kPawlexa, StagePart::LobbyCounters, 10,
                                       "games/rescue/Lives");
static const StagePart shelter(kPawlexa, StagePart::Dock, 40, "games/rescue/shelter/Entry");
static const StagePart journal(kPawlexa, StagePart::Dock, 50, "games/rescue/shelter/JournalEntry");
static const Door toShelter(kPawlexa, "Shelter",
                            [](const Visit&) { PWQMainScreen::OnShelterButtonClicked(); });

// The server, or progress that was restored, may change the level while the lobby stands.
void PWQMainScreen::OnStart() {
  ShowLevel();
  // Polls instead of listening, so a changed level shows up to half a second late.
  Every(0.5f, "level", {this, &PWQMainScreen::ShowLevel});
}

void PWQMainScreen::ShowLevel() {
  levelText->SetText(
      Format(Localization::Localize("pwq_level", "Level {0}"), MetaGame().PlayerLevel()));
}

void PWQMainScreen::OnPlayButtonClicked() {
  // A second tap while the scene is already loading must not start another load.
  if (!MetaGame().IsLoadingScene())
    PawlexaController::Instance()->LoadGame(PawlexaGameMode::ChapterMode);
}

// Static, because the door's callback has no screen object to call it on.
void PWQMainScreen::OnShelterButtonClicked() {
  OverlayScene::Open(SceneType::Special);
}

}  // namespace Pawlexa
