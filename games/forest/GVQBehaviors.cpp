/*
 * Bends the shared word game to the forest. Scene requests, the pause and popups are answered from
 * the state of the forest manager and the player, progress is measured in forests and their
 * growth, and tracking gets the same figures. What is not the forest's own goes on to the base
 * class. The debug reset writes a beginner's record first and tells the listeners afterwards.
 */
#include "games/forest/GVQBehaviors.h"

#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "app/player/WholePlayer.h"
#include "common/Localization.h"
#include "features/forestmap/ForestMaps.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/GVQForestUI.h"
#include "ui/windows/WGWindowManager.h"
#include "words/extra/ExtraWord.h"

namespace Groveline {

// ---- scenes and windows ----

std::string GVQMetaGameBehavior::GetSceneNameFromSceneType(SceneType type) const {
  // Must agree with GetSceneTypeFromSceneName, which turns the same name back into
  // SceneType::Special.
  return type == SceneType::Special ? "ForestScene"
                                    : MetaGameBehavior::GetSceneNameFromSceneType(type);
}

SceneType GVQMetaGameBehavior::GetSceneTypeFromSceneName(std::string_view name) const {
  // Part of the name is enough, so a longer name that contains it matches as well. The base class
  // is asked only when neither name is found.
  if (Contains(name, "ForestScene")) return SceneType::Special;
  if (Contains(name, "RaidAttack")) return SceneType::RaidAttack;
  return MetaGameBehavior::GetSceneTypeFromSceneName(name);
}

void GVQMetaGameBehavior::LoadScene(SceneType scene, bool immediate) {
  // The lock is tested here, so whoever asks for the forest too early lands in a level instead.
  // Other scenes pass unchanged.
  const bool locked = scene == SceneType::Special && !GVQForestManager::IsFeatureUnlocked();
  MetaGameBehavior::LoadScene(locked ? SceneType::Game : scene, immediate);
}

bool GVQMetaGameBehavior::overlaySceneShowing() const {
  // The forest may lie over another scene, yet it counts as a place of its own and not as an
  // overlay.
  return MetaGameBehavior::overlaySceneShowing() && getOverlayedSceneType() != SceneType::Special;
}

// The first trees are the player's own moment: what is due then comes with the next scene.
bool GVQMetaGameBehavior::ArePopupsAllowedForSceneType(SceneType scene) const {
  if (scene == SceneType::Special) return GVQPlayer::Instance()->HasLearned(FtuxId::ForestUI_2);
  return MetaGameBehavior::ArePopupsAllowedForSceneType(scene);
}

// While the forest is locked, going there would only load the level again.
SceneObject* GVQMetaGameBehavior::OpenPauseMenu() {
  if (getActiveSceneType() != SceneType::Game || !GVQForestManager::IsFeatureUnlocked())
    return OpenFeatureMenu();
  // An open window goes before the scene does. The result is null because a change of scene opens
  // no window to hand back.
  if (auto* const windows = WGWindowManager::Instance()) windows->CloseCurrentWindow();
  LoadScene(SceneType::Special, false);
  return nullptr;
}

// ---- levels and features ----

int GVQMetaGameBehavior::PlayerStructureLevel() const {
  // The structure level is the number of the forest being grown, whatever its growth.
  return GVQPlayer::Instance()->currentForestID;
}

int GVQMetaGameBehavior::HighestAvailableUniqueStructureLevel() const {
  // The ceiling is the length of the economy's list of forests, so adding a forest there raises
  // it.
  return static_cast<int>(GVQGameEcon::Instance()->forests.size());
}

int GVQMetaGameBehavior::PickerHintUnlockLevel() const {
  return GVQGameEcon::Instance()->hintPickerUnlockLevelV2;
}

int GVQMetaGameBehavior::PlayerInitialGoldenCurrency() const {
  return GVQGameEcon::Instance()->InitialPlayerGoldenCurrency;
}

std::span<const std::string_view> GVQMetaGameBehavior::BuildsWith() const {
  static constexpr std::string_view kAcorns[] = {"player_stars"};
  return kAcorns;
}

// What rivals have cut down he has grown nevertheless, and what grows again twice.
int GVQMetaGameBehavior::BuiltIn(const Json& save) const {
  // Works from the save it is given, not from the player in memory. Forest 3 with 2 regrown and a
  // growth of 5 gives 3 * 100 + 2 + 5 = 307. A map that can't be decoded counts as an empty one.
  // The hundreds keep a later forest ahead as long as the rest stays below 100.
  const Json map = WholePlayer::In(save, "gvq_frst_mapdata");
  return save["whole"]["gvq_curr_forest"].Int() * 100 + save["whole"]["gvq_regrown"].Int() +
         Map::Decode(map).value_or(Map()).CurrentForestGrowth(true);
}

// ---- texts and tracking ----

std::string GVQMetaGameBehavior::GetGoldenAppleNameForGame() const {
  return Localization::Localize("acorns", "Acorns");
}

std::vector<std::pair<std::string, std::string>> GVQMetaGameBehavior::LeagueHints() const {
  return {{"GVQleague_loading_hint_1", "Earn Acorns by making word streaks"},
          {"GVQleague_loading_hint_2", "The top 2 clubs in a group move up in the League!"},
          {"GVQleague_loading_hint_3", "The bottom 4 clubs in a group move down in the League"},
          {"GVQleague_loading_hint_4", "Increase club level to increase maximum members"},
          {"GVQleague_loading_hint_5", "Join a club to earn rewards each week!"},
          {"GVQleague_loading_hint_6", "Each season lasts for one week"}};
}

void GVQMetaGameBehavior::AppendUserProperties(std::string_view, Json& properties) const {
  // Forest 4 with a growth of 7 is reported as 407. Without a manager the property is left out,
  // not set to 0.
  if (const auto* const forest = GVQForestManager::Instance())
    properties.Set("Current Forest Lvl",
                   forest->CurrentForestLevel() * 100 + forest->CurrentForestGrowth());
}

void GVQMetaGameBehavior::InjectGameSpecificGlobals(Json& globals) const {
  const GVQPlayer* const player = GVQPlayer::Instance();
  // Before there is a player the three facts are absent, which differs from being false.
  if (!player) return;
  globals.Set("Attack FTUX Complete", player->HasLearned(FtuxId::Attack))
      .Set("Raid FTUX Complete", player->HasLearned(FtuxId::Raid))
      .Set("Shield FTUX Complete", player->HasLearned(FtuxId::Shield));
}

void GVQMetaGameBehavior::InjectAdditionalLevelStartTrackings(Json& eventData) const {
  // The facts are written straight into eventData by whoever has joined the hook.
  ForestHooks::Get().levelStartFacts.Run(eventData);
}

// ---- playing, and the debug page ----

bool GVQGameplayBehavior::IsMoveUnderWay() const {
  const auto* const forest = GVQForestUI::Instance();
  // Outside the forest screen there is no instance, and then nothing is growing.
  return forest && forest->IsGrowing();
}

float GVQGameplayBehavior::SetWordTileScale(int numTile) const {
  // Only words of six to eight tiles shrink; every other count keeps full size.
  return numTile == 6 ? 0.9f : numTile == 7 ? 0.75f : numTile == 8 ? 0.7f : 1;
}

void GVQHackBehavior::Hack_RestartLevel() {
  // Forgotten before the base class restarts the level, so that the new round starts without them.
  if (ExtraWord* const words = ExtraWord::instance()) words->Forget();
  LXQHackBehavior::Hack_RestartLevel();
}

// The fields are set and saved before the hook, the notice and profileChanged run, so that
// listeners read the beginner's record. The player must exist, as it is used without a test.
void GVQHackBehavior::ResetPlayer() {
  GVQPlayer& player = *GVQPlayer::Instance();
  player.currentForestID = player.currentChestID = 1;
  player.shields = 0;
  player.forestMapData = ForestMaps::CreateStartingMap();
  // Asked of the behaviour, so that a reset player starts with the same amount as a new one.
  player.SetAcorns(MetaGame().PlayerInitialGoldenCurrency());
  player.SaveState();
  ForestHooks::Get().playerReset.Run();
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnStarsUpdated");
  PlayerHooks::Get().profileChanged.Run(false);
}

}  // namespace Groveline
