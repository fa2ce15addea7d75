/*
 * Supplies the letter-tile game's packages and two tools for the debug panel, one finishing the
 * level and one describing it; both tools work through the ZVTMainController instance.
 */
#include "games/tiles/ZVTBehaviors.h"

#include "engine/data/Json.h"
#include "games/tiles/ZVTPackageDefinitions.h"
#include "games/tiles/play/ZVTMainController.h"

namespace KVQ::Tilewhirl {

std::shared_ptr<PackageDefinitions> ZVTMetaGameBehavior::getDefinitions() const {
  // Built anew at each call, so the amounts follow the economy as it is then.
  return std::make_shared<ZVTPackageDefinitions>();
}

void ZVTHackBehavior::Hack_CompleteLevelBehavior() {
  if (auto* const game = ZVTMainController::Instance()) game->Hack_CompleteLevel();
}

void ZVTHackBehavior::AppendGameLevelInfo(std::string& text) const {
  const auto* const game = ZVTMainController::Instance();
  const ZVTLevel* const level = game ? game->CurrentLevel() : nullptr;
  // Covers both a missing controller and one that has no level yet.
  if (!level) {
    text += "MainController not present.";
    return;
  }
  text += Format("Level Name: <b>{0}</b>\n\n", MetaGame().PlayerLevel());
  text += Format("Answers: <color=#D5CF01>{0}</color>\n", JsonList(level->SortedWords()));
  text += Format("Grid: \n<color=#77BB66>{0}</color>\n", level->GridToString(false));
  text += Format("Word: \n<color=#77FF66>{0}</color>\n", level->GridToString(true));
}

}  // namespace KVQ::Tilewhirl
