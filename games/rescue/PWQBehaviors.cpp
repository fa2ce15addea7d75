/*
 * Adapts the shared game shell and its debug tools to the pet rescue game. The first class
 * translates between scene types and scene names, checks credit pack prices and adds the player's
 * powerup counts and lives to tracking data. The second serves the debug panel: it restarts the
 * level and describes how the current one was generated. Both read live state from the player and
 * controller singletons and keep none of their own.
 */
#include "games/rescue/PWQBehaviors.h"

#include "app/support/DebugHooks.h"
#include "games/rescue/levels/PWQDataParser.h"
#include "games/rescue/levels/PWQLevelData.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/shelter/PWQShelterScreen.h"
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"

#include <algorithm>

using namespace Pawlexa;

std::string PWQMetaGameBehavior::GetSceneNameFromSceneType(SceneType type) const {
  using enum SceneType;
  if (type == Special) return std::string(PWQShelterScreen::kScene);
  // The shelter has its own scene name and these four use the shared ones; any other type is named
  // by its own text.
  const bool shared = type == Lobby || type == Game || type == Minigame || type == Store;
  return shared ? MetaGameBehavior::GetSceneNameFromSceneType(type) : ToText(type);
}

SceneType PWQMetaGameBehavior::GetSceneTypeFromSceneName(std::string_view name) const {
  // A prefix is enough, so a scene name that goes on after the shelter's still counts as Special.
  return name.starts_with(PWQShelterScreen::kScene)
             ? SceneType::Special
             : MetaGameBehavior::GetSceneTypeFromSceneName(name);
}

void PWQMetaGameBehavior::ShowFTUXWindow() {
  PawlexaFTUXDemoWindow::Open();
}

bool PWQMetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  constexpr float kPrices[] = {0.99f, 2.99f, 4.99f, 9.99f, 19.99f, 49.99f};
  // The floats are compared exactly: 4.99f is found, but a price that was calculated and is off by
  // a rounding step is not.
  return std::ranges::count(kPrices, salePrice) > 0;
}

void PWQMetaGameBehavior::AppendUserProperties(std::string_view, Json& userProperties) const {
  const PWQPlayer& player = *PWQPlayer::Instance();
  userProperties.Set("Lifetime New Column Powerups", player.powerupUsageNewColumn)
      .Set("Lifetime Shuffles", player.powerupUsageShuffle)
      .Set("Lifetime Hint Powerups", player.powerupUsageHint)
      .Set("Lifetime Powerup Usage", player.powerupUsageLifetime);
}

void PWQMetaGameBehavior::AppendCommonEventProperties(std::string_view,
                                                      Json& eventProperties) const {
  eventProperties.Set("lives", PWQPlayer::Instance()->livesBalance);
}

// The game's own debug page asks the board instead.
void PWQHackBehavior::Hack_CompleteLevelBehavior() {
  DebugHooks::Get().showMessage.Run("HACK NOT IMPLEMENTED YET!", 3);
}

void PWQHackBehavior::Hack_RestartLevel() {
  // Outside a level there may be no controller; the panel is closed all the same.
  if (auto* const game = PawlexaController::Instance()) game->currentGame()->RestartLevel();
  DebugHooks::Get().hidePanel.Run();
}

void PWQHackBehavior::AppendGameLevelInfo(std::string& text) const {
  // This check must come first, because the controller is used below without a null test.
  if (MetaGame().getActiveSceneType() != SceneType::Game) return;
  const auto level = PawlexaController::Instance()->currentGame()->backupLevelData;
  if (!level) return;
  const int number = MetaGame().PlayerLevel();
  text += Format("<b>Level Generation Info [Level <b>{0}</b>]</b>\n", number);
  // The last predetermined level is included: a player level equal to the constant still counts as
  // predefined, the next one does not.
  text += Format("Is predefined: <b>{0}</b>\n", number <= PWQDataParser::PREDETERMINED_LEVELS);
  text += Format("Columns at start: <b>{0}</b>\n\n", level->colData.size());
  text += Format("Pets in play: <b>{0}</b>\n", level->totalInitialPets);
  text += Format("Additional pets: <b>{0}</b>\n", level->petsExtra);
  text += Format("<b>Pets required: {0}</b>\n", level->petsRequired());
}
