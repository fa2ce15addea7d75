/*
 * Answers the shared frame's questions from the restaurant game's live state: the player, the slot
 * and restaurant screens, and the raid manager. Scene loads pass through LoadScene, which notes
 * where they came from before the base class acts. Progress is expressed as level * 100 plus the
 * stage of the current restaurant, both for comparing saves and for tracking. The debug actions
 * change the player directly and then tell the server and the listeners.
 */
#include "games/restaurant/LDQBehaviors.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "app/player/WholePlayer.h"
#include "app/scenes/SceneChange.h"
#include "app/support/DebugHooks.h"
#include "common/Localization.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/scene/Scenes.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/building/RestaurantPopups.h"
#include "games/restaurant/events/hud/LDQEventProgressBar.h"
#include "games/restaurant/events/hud/LDQEventUIController.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQPackageDefinitions.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/themes/ThemesHandler.h"
#include "ui/themes/UITheme.h"

#include <algorithm>

namespace Larderlux {

// ---- scenes ----

std::string LDQMetaGameBehavior::GetSceneNameFromSceneType(SceneType type) const {
  // Lobby and Game share one scene, so the name of that scene alone cannot tell which of the two
  // was asked for.
  switch (type) {
    case SceneType::Lobby:
    case SceneType::Game:
      return std::string(kSlotScene);
    case SceneType::Special:
      return std::string(kRestaurantScene);
    case SceneType::Minigame:
    case SceneType::Store:
      return MetaGameBehavior::GetSceneNameFromSceneType(type);
    default:
      return ToText(type);
  }
}

SceneType LDQMetaGameBehavior::GetSceneTypeFromSceneName(std::string_view name) const {
  // The restaurant and raid scenes are matched by a part of the name and before the base class is
  // asked, which gets only the names left over.
  if (Contains(name, kRestaurantScene)) return SceneType::Special;
  if (Contains(name, kRaidAttackScene)) return SceneType::RaidAttack;
  return MetaGameBehavior::GetSceneTypeFromSceneName(name);
}

void LDQMetaGameBehavior::LoadScene(SceneType scene, bool immediate) {
  // This has to come before the load, while the active scene is still the one being left.
  LastSceneType = getActiveSceneType();
  MetaGameBehavior::LoadScene(scene, immediate);
}

std::span<const std::string_view> LDQMetaGameBehavior::BuildsWith() const {
  // The span does not own its elements, so the array must be static to outlast the call.
  static constexpr std::string_view kCoins[] = {"player_credits"};
  return kCoins;
}

// What rivals have damaged he has built nevertheless, and what he has repaired twice.
int LDQMetaGameBehavior::BuiltIn(const Json& save) const {
  const Json map = WholePlayer::In(save, "ldq_frst_mapdata");
  // Level 4 with 3 repairs and stage 12 gives 415. A map that cannot be decoded counts as a
  // default one, so the level and the repairs still count.
  return save["whole"]["player_level"].Int() * 100 + save["whole"]["ldq_repairs"].Int() +
         Map::Decode(map).value_or(Map()).CurrentRestaurantStage(true);
}

void LDQMetaGameBehavior::OnClickHome() {
  // Nothing is reloaded when the slot screen is already the active scene.
  if (getActiveSceneType() != SceneType::Game) LoadScene(SceneType::Game, false);
}

bool LDQMetaGameBehavior::AdsAllowedByScene() const {
  const SceneType scene = getActiveSceneType();
  return scene == SceneType::Game || scene == SceneType::Special;
}

// ---- features ----

int LDQMetaGameBehavior::HighestAvailableUniqueStructureLevel() const {
  return static_cast<int>(LDQGameEcon::LevelDefs().size());
}

bool LDQMetaGameBehavior::IsDailyBonusAvailable() const {
  // The threshold is compared with the number of spins, whatever its name says, and reaching it
  // exactly is enough. A player must exist by now.
  return LDQPlayer::Instance()->totalSpinned >= LDQGameEcon::Instance()->dbFtuxLevel;
}

std::shared_ptr<PackageDefinitions> LDQMetaGameBehavior::getDefinitions() const {
  return std::make_shared<LDQPackageDefinitions>();
}

bool LDQMetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  // Prices are matched as exact floats: 4.99f is listed and 5.00f is not. Pass the price as it was
  // defined, not one that was calculated.
  constexpr float kPrices[] = {1.99f, 4.99f, 9.99f, 19.99f, 49.99f, 99.99f};
  return std::ranges::count(kPrices, salePrice) > 0;
}

// ---- texts and tracking ----

std::string LDQMetaGameBehavior::GetTitleFormat() const {
  const ThemesHandler* const themes = App::ThemesHandler();
  const UITheme* const theme = themes ? themes->CurrentTheme() : nullptr;
  // Without a themes handler or a current theme the plain format is used.
  return theme && theme->themeType == Themes::Skeuomorphic ? "•{0}•" : "{0}";
}

std::string LDQMetaGameBehavior::GetCoinStoreBannerText() const {
  return Localization::Localize("coins_upper", "COINS");
}

void LDQMetaGameBehavior::AppendUserProperties(std::string_view, Json& properties) const {
  // Events can be tracked before there is a player; the property is then left out. Level 3 at
  // stage 7 is reported as 307.
  if (const LDQPlayer* const player = LDQPlayer::Instance())
    properties.Set("Current Restaurant Lvl",
                   player->level() * 100 + player->restaurantMapData.CurrentRestaurantStage(false));
}

// Who plays on without a rest still pauses between two spins, for whatever waits for that.
bool LDQGameplayBehavior::IsMoveUnderWay() const {
  // Either screen may be absent, so each test below first makes sure that its own screen exists.
  const auto* const slot = LDQSlotUIManager::Instance();
  const auto* const restaurant = LDQRestaurantUI::Instance();
  // On the slot screen a move lasts until the reels have stopped, the coin count has run out its
  // tween and the event bar is full to its new mark.
  return (slot && (!ReelsIdle() || slot->topUIController->coins->IsTweening() ||
                   slot->eventUIController->eventProgressBar->filling())) ||
         (restaurant && restaurant->IsBuilding()) ||
         (slot && Scenes::FindFirst<LDQForestChestButtonPopup>());  // it has brought him here
}

std::string LDQGameplayBehavior::StoreBonusAmountText(const Decimal& bonus) const {
  // The bonus is a fraction: 0.25 becomes "25% MORE".
  return Format("{0}% MORE", (bonus * 100).Round());
}

// ---- the debug pages ----

void LDQHackBehavior::Hack_CompleteLevelBehavior() {
  if (auto* const restaurant = LDQRestaurantManager::Instance())
    restaurant->Hack_SetRestaurantComplete();
  // The panel is hidden even where there is no restaurant to complete.
  DebugHooks::Get().hidePanel.Run();
}

void LDQHackBehavior::Hack_RestartLevel() {
  SceneChange::ReloadScene(false);
}

void LDQHackBehavior::Hack_OnLevelChanged() {
  LDQPlayer& player = *LDQPlayer::Instance();
  // The map is made anew for the level the player now has, which replaces all progress on the old
  // one.
  player.restaurantMapData = LDQGameEconHelper::CreateMap(player.level(), false);
}

void LDQHackBehavior::ResetPlayer() {
  const RestaurantHooks& hooks = RestaurantHooks::Get();
  // The server's profile is reset first and the new one is sent further down, once the local
  // fields have their starting values.
  hooks.resetServerProfile.Run();
  LDQPlayer& player = *LDQPlayer::Instance();
  player.MoveTo(1);
  player.shields = 0;
  player.SetStars(MetaGame().PlayerInitialGoldenCurrency());
  player.playerName.clear();
  player.avatarId = -1;
  player.FillInGuestProfile();
  hooks.sendProfile.Run();
  if (auto* const rivals = LDQRaidAttackManager::Instance()) {
    // The flag is set before the player's data is shown, so that whatever this sets off already
    // finds it.
    rivals->ServerAPI->resetting = true;
    rivals->ShowPlayerData();
  }
  // Listeners are told last, when they can read the finished state.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnStarsUpdated");
  PlayerHooks::Get().profileChanged.Run(false);
}

}  // namespace Larderlux
