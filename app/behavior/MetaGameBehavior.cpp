/*
 * Gives the default answers for everything around the puzzle: how to move between scenes, which
 * windows to open, what is unlocked, which texts to show and how spending is tracked. The code
 * here keeps no state of its own; it asks the player, the economy, Features and the scene classes
 * at the moment of the call. Scene types become names through one table and names become types
 * through another, so a new scene may need a line in both. Spending events are gathered in a Json,
 * completed by the caller's extras or by hooks, and then sent to the tracker.
 */
#include "app/behavior/MetaGameBehavior.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Features.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/WindowRoutes.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/scenes/SceneChange.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

// ---- scenes ----

// Types without a name here are scenes of their own name.
static constexpr std::pair<SceneType, std::string_view> kSceneNames[] = {
    {SceneType::Lobby, "LaunchScene"},
    {SceneType::Game, "Game"},
    {SceneType::Minigame, "minigame_framework"},
    {SceneType::Leagues, "Leagues"},
    {SceneType::Store, "GameStoreScene"},
    {SceneType::Library, "TheLibraryScene"},
    {SceneType::CategoryPacks, "CategoryPacksScene"},
    {SceneType::Pets, "LXQPetsScene"},
    {SceneType::ZirovoVuvovoEvent, "ZirovoVuvovoScene"},
};

// What names of scenes contain. The order matters: "GameStoreScene" is a store.
static constexpr std::pair<std::string_view, SceneType> kSceneNameParts[] = {
    {"Store", SceneType::Store},     {"Boot", SceneType::Bootstrap},
    {"Launch", SceneType::Lobby},    {"Mini", SceneType::Minigame},
    {"Game", SceneType::Game},       {"League", SceneType::Leagues},
    {"Library", SceneType::Library}, {"Category", SceneType::CategoryPacks},
    {"Pets", SceneType::Pets},       {"ZirovoVuvovo", SceneType::ZirovoVuvovoEvent},
};

std::string MetaGameBehavior::GetSceneNameFromSceneType(SceneType type) const {
  for (const auto& [known, name] : kSceneNames)
    if (known == type) return std::string(name);
  // Bootstrap, Special, GameMode02 and RaidAttack end up here, so renaming one of these
  // enumerators also changes the scene that is asked for.
  return ToText(type);
}

SceneType MetaGameBehavior::GetSceneTypeFromSceneName(std::string_view name) const {
  // The first part found wins, so the way back is not exact: "GameMode02" contains "Game" and
  // gives Game, while "Special" and "RaidAttack" match no part and give Minigame.
  for (const auto& [part, type] : kSceneNameParts)
    if (Contains(name, part)) return type;
  return SceneType::Minigame;
}

void MetaGameBehavior::LoadScene(SceneType scene, bool immediate) {
  // The theme is applied before the choice below, so a scene has the same name with and without a
  // fade.
  const std::string name = App::ThemedScene(GetSceneNameFromSceneType(scene));
  if (immediate)
    SceneChange::LoadSceneImmediate(name);
  else
    SceneChange::FadeAndLoadScene(name);
}

void MetaGameBehavior::ReloadScene(bool fadeOut) {
  SceneChange::ReloadScene(fadeOut);
}

bool MetaGameBehavior::IsLoadingScene() const {
  return SceneChange::IsLoadingScene();
}

void MetaGameBehavior::OnClickHome() {
  // From the lobby there is nowhere further back, so home ends the program. This needs a game that
  // overrides getActiveSceneType: the default gives Minigame, and then the lobby is loaded
  // instead.
  if (getActiveSceneType() == SceneType::Lobby)
    App::Quit();
  else
    LoadScene(SceneType::Lobby, false);
}

void MetaGameBehavior::OnLevelAwarded() {
  LoadScene(SceneType::Game, false);
}

void MetaGameBehavior::WildWeekedOnContinue() {
  Log::Error("Continue wild weekend but no behavior has been declared");
}

SceneType MetaGameBehavior::getActiveSceneType() const {
  Log::Error("Requesting scene type for ", App::Game(),
             " but behavior logic has not been set up, please overload this method for proper "
             "interactions");
  // Callers can go on with this value, but checks for the lobby or the game scene fail with it;
  // ArePopupsAllowedForSceneType, for one, says no.
  return SceneType::Minigame;
}

SceneType MetaGameBehavior::TypeOfActiveSceneByName() const {
  // Without an active scene there is no name to read, and the run counts as still starting.
  return Scenes::active() ? GetSceneTypeFromSceneName(Scenes::active()->name())
                          : SceneType::Bootstrap;
}

SceneType MetaGameBehavior::getOverlayedSceneType() const {
  return SceneDictator::GetOverlayedSceneType();
}

bool MetaGameBehavior::overlaySceneShowing() const {
  const SceneType last = SceneDictator::GetOverlayedSceneType();
  // These three do not count as lying over another scene. The store does, for example. The type is
  // read once, so the three tests look at the same value.
  return last != SceneType::Bootstrap && last != SceneType::Lobby && last != SceneType::Game;
}

bool MetaGameBehavior::ArePopupsAllowedForSceneType(SceneType scene) const {
  return scene == SceneType::Lobby || scene == SceneType::Game;
}

bool MetaGameBehavior::InNormalGameMode() const {
  // The scene is tested first, so elsewhere no question is asked and none is counted as asked in
  // vain. Where no feature answers for category packs, the empty value is false and does not stand
  // in the way of normal mode.
  return SceneDictator::IsInGameScene() && !BehaviorHooks::Get().playingCategoryPack() &&
         !PlayerHooks::Get().playingDailyChallenge();
}

// ---- windows ----

static SceneObject* ObjectOf(const Component* window) {
  // A window that did not come stays null, so callers of the menu methods have to be ready for
  // null.
  return window ? window->object() : nullptr;
}

Component* MetaGameBehavior::ShowWindow(std::string_view window, bool showNext) {
  return WindowRoutes::Windows().Show(window, showNext);
}

Component* MetaGameBehavior::ShowFlyout(std::string_view window) {
  // Where no flyout can be seen, as in the store above a mini-game, it comes as the next window.
  if (!WindowRoutes::Flyouts().Find()) return ShowNext(window);
  return WindowRoutes::Flyouts().Show(window, false);
}

SceneObject* MetaGameBehavior::OpenPauseMenu() {
  return ObjectOf(ShowNext("WGMenuPopup"));
}

SceneObject* MetaGameBehavior::OpenFeatureMenu() {
  return ObjectOf(ShowNext("WGFeatureMenu"));
}

void MetaGameBehavior::ShowDailyBonusPopup() {
  ShowNext("WGDailyBonusPopup");
}

SceneObject* MetaGameBehavior::OnLeaguesEntryButtonClicked() {
  return ObjectOf(WindowRoutes::Windows().Show("WGLeaguesBenefitsWindow", false,  //
                                               WindowRoutes::kMain));
}

void MetaGameBehavior::ShowFTUXWindow() {
  WindowRoutes::Windows().Show("FTUXDemoWindow", false, WindowRoutes::kMain);
}

// Its videos bring coins, which are no help to who lacks gems.
void MetaGameBehavior::DoStoreCloseVideoLogic(bool purchased, CurrencyType outOf) {
  if (!purchased && outOf != CurrencyType::gems)
    BehaviorHooks::Get().storeLeftWithoutPurchase.Run();
}

// ---- levels ----

int MetaGameBehavior::PlayerLevel() const {
  return App::Player()->level();
}

void MetaGameBehavior::SetPlayerLevel(int level) {
  App::Player()->SetLevel(level);
}

int MetaGameBehavior::HintTutorialLevel() const {
  // This level and the two below come from the economy, which ZareRir reads again after a server
  // answer. They may change during a run, so ask again rather than keep a copy.
  return App::getGameEcon()->hintTutorialLevel;
}

int MetaGameBehavior::PickerHintTutorialLevel() const {
  return App::getGameEcon()->hintPickerTutorialLevel;
}

int MetaGameBehavior::PickerHintUnlockLevel() const {
  return App::getGameEcon()->hintPickerUnlockLevel;
}

bool MetaGameBehavior::isEventsDisplayable() const {
  // Measured by PlayerStructureLevel, while the daily bonus below goes by the player's plain
  // level. Where a game counts the two differently, equal numbers in the economy do not mean the
  // same moment.
  return GameEcon::IsEnabledAndLevelMet(PlayerStructureLevel(),
                                        App::getGameEcon()->events_unlockLevel);
}

bool MetaGameBehavior::IsDailyBonusAvailable() const {
  return GameEcon::IsEnabledAndLevelMet(App::Player()->level(), App::getGameEcon()->dbFtuxLevel);
}

bool MetaGameBehavior::IsDailyBonusFtuxAvailable() const {
  // True at that one level, not from it on: with dbFtuxLevel at 5 it holds at level 5 and no
  // longer at 6.
  return App::Player()->level() == App::getGameEcon()->dbFtuxLevel;
}

bool MetaGameBehavior::GemsUnlocked() const {
  // Chapter 1 is still without gems; they come with chapter 2.
  return PlayerHooks::Get().chapter() > 1;
}

bool MetaGameBehavior::LXQPetsUnlocked() const {
  return Features::IsOpen("pets");
}

void MetaGameBehavior::SaveLevelsFromChaptersCurrentGame(const Json&, std::string_view) {
  Log::Warning(
      "Trying to save levels from chapter for current game but not behavior has been specified for "
      "this game");
}

void MetaGameBehavior::SaveAllLevelsForCurrentGame(const Json&) {
  // The levels handed in are dropped, so a game that receives them has to override this.
  Log::Error("No behavior set for SaveAllLevelsForCurrentGame in ", App::Game());
}

// ---- features ----

bool MetaGameBehavior::supportsPets() const {
  return Features::Has("pets");
}

bool MetaGameBehavior::supportsAlphabet() const {
  return Features::Has("alphabet");
}

bool MetaGameBehavior::supportsCategoryLevelPacks() const {
  return Features::Has("categories");
}

bool MetaGameBehavior::supportsLibrary() const {
  return Features::Has("library");
}

bool MetaGameBehavior::supportsDiceRolls() const {
  // Asks IsOpen, where the four methods above ask Has. They are separate questions to Features, so
  // do not swap one for the other.
  return Features::IsOpen("diceRolls");
}

// ---- money, store and clubs ----

Decimal MetaGameBehavior::PlayerInitialCoins() const {
  return App::getGameEcon()->InitialPlayerCoins;
}

int MetaGameBehavior::PlayerInitialGems() const {
  return App::getGameEcon()->InitialPlayerGems;
}

int MetaGameBehavior::PlayerInitialGoldenCurrency() const {
  return App::getGameEcon()->InitialPlayerGoldenCurrency;
}

int MetaGameBehavior::RewardedVideoGemReward() const {
  Log::Error(
      "Please override Rewarded Video Gem Reward in metabehavior. Returning default value 0");
  return 0;
}

bool MetaGameBehavior::CanAccessLimitedTimeBundles() const {
  // Both must hold, but they are asked differently: pets by Has, through supportsPets, and the
  // alphabet by IsOpen.
  return supportsPets() && Features::IsOpen("alphabet");
}

bool MetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  // The comparison is exact. It works for a price that was read or written as 1.99; one that comes
  // out of arithmetic may differ in the last bit and would then be listed.
  return salePrice != 1.99f && salePrice != 29.99f && salePrice != 74.99f;
}

Json MetaGameBehavior::FilterSubscriptionDictionary(const Json& package) const {
  return package;
}

bool MetaGameBehavior::CanShowLeaguesJoinLeagueButton(std::string_view club) const {
  const std::string own = BehaviorHooks::Get().playersClub();
  // An empty id means no club, or no feature that answers, and the button shows for every club. A
  // member of club "a" misses it only at "a".
  return own.empty() || own != club;
}

// ---- texts ----

std::string MetaGameBehavior::GetCurrentLanguage() const {
  const Localization* const texts = Localization::instance();
  // The texts are asked only if the game is localised and they have been made. In all other cases
  // the language is "en", so ZareRir does not hold such a game to generator version 1.
  const std::string chosen = supportsLocalization() && texts ? texts->currentLanguage() : "";
  return chosen.empty() ? "en" : chosen;
}

std::string MetaGameBehavior::GetGoldenAppleNameForGameUpper() const {
  // Derived from the normal name, so the two cannot drift apart.
  return ToUpper(GetGoldenAppleNameForGame());
}

std::string MetaGameBehavior::GetCoinStoreBannerText() const {
  return Localization::Localize("coin_deals_upper", "COIN DEALS");
}

std::string MetaGameBehavior::GetDailyBonusNotificationTitle() const {
  return Localization::Localize("notif_daily_bonus_title", "DAILY BONUS IS READY");
}

std::string MetaGameBehavior::GetDailyBonusNotificationMessage() const {
  return Localization::Localize("notif_daily_bonus",
                                "Your Free Coins are ready to be collected! Log in now!");
}

std::string MetaGameBehavior::ContentUrl(std::string_view path) {
  const std::string& server = App::Configuration()->appConfig->ProductionServerURL;
  // Without a server in the configuration the result is empty, not a path without a host. The
  // slashes around "content" come from here, so a server text that ends in one would give two in a
  // row.
  return server.empty() ? "" : Concat(server, "/content/", path);
}

std::string MetaGameBehavior::NotifImgUrlDailyBonus() const {
  return ContentUrl("LexomireRpnImg/DailyReward.png");
}

std::string MetaGameBehavior::NotifImgUrlPostAd() const {
  return ContentUrl("LexomireRpnImg/PostAdClick.png");
}

std::string MetaGameBehavior::GetUrlSharePrefix() const {
  Log::Error(
      "URL share prefix has not been set, check other games behavior classes for explamples");
  // A visible placeholder, so that a shared text shows at once that the game has no prefix of its
  // own.
  return "Game Url Not Set";
}

std::string MetaGameBehavior::LeaguesBenefitsDescription() const {
  return Localization::Localize("league_benefit_info",
                                "Free Coins each day when earning first #currency");
}

std::vector<std::pair<std::string, std::string>> MetaGameBehavior::LeagueHints() const {
  // Pairs of key and English text. Unlike the texts above they are not localised yet, which is
  // left to the caller, and "#currency" still stands in them.
  return {
      {"league_loading_hint_1", "Earn #currency by making word streaks"},
      {"league_loading_hint_2", "The top 2 clubs in a group move up in the League!"},
      {"league_loading_hint_3", "The bottom 4 clubs in a group move down in the League"},
      {"league_loading_hint_4", "Increase club level to increase maximum members"},
      {"league_loading_hint_5", "Join a club to earn rewards each week!"},
      {"league_loading_hint_6", "Each season lasts for one week"},
  };
}

// ---- tracking ----

void MetaGameBehavior::TrackCreditsSpent(const Decimal& amount, std::string_view source,
                                         const Decimal& previousBalance, const Json& extra) {
  // Leaves before anything is gathered, so the hooks do not run either.
  if (source == Events::DO_NOT_TRACK) return;
  Json facts;
  // The source goes under one of two names, depending on the game, and never under both.
  facts.Set(AdoptNewCurrencySourcePropKey() ? "Sink" : "Source", source);
  facts.Set("Coins Spent", amount);
  // Read now, so the caller must take the coins first and pass the balance from before. If 120 of
  // 500 were spent, the event says 380 here and 500 as the previous balance.
  facts.Set("Current Coins", App::Player()->credits());
  facts.Set("Previous Balance", previousBalance);
  facts.Set("Current Lvl", GetLevelForTracking());
  facts.Set("Current Lvl Name", GetLevelNameForTracking());
  // Where there are no daily challenges the fact is left out, not sent as false, and the question
  // is not asked in vain.
  if (DailyChallengeSupported())
    facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  BehaviorHooks::Get().coinsSpent.Run(facts);
  // The extras come last, when the facts above and those of the hooks are already in place. Keep
  // this order, since keys may clash.
  TrackerManager::AddMissing(facts, extra);
  App::Tracker()->track(Events::WG_CREDITS_SPENT, facts);
}

void MetaGameBehavior::TrackGemsSpent(int amount, std::string_view source, int previousBalance) {
  if (source == Events::DO_NOT_TRACK) return;
  Json facts;
  facts.Set(AdoptNewCurrencySourcePropKey() ? "Sink" : "Source", source);
  facts.Set("Gems Spent", amount);
  // As with coins, this is the balance after spending only if the gems were taken before the call.
  // There are no extras and no level here; what else is worth knowing comes from the steps of
  // gemsSpent.
  facts.Set("Current Gems", App::Player()->gems());
  facts.Set("Previous Balance", previousBalance);
  BehaviorHooks::Get().gemsSpent.Run(facts);
  App::Tracker()->track(Events::WG_GEMS_SPENT, facts);
}

void MetaGameBehavior::TrackGoldenCurrencySpent(int amount, std::string_view source,
                                                const Json& extra) {
  if (source == Events::DO_NOT_TRACK) return;
  Json facts;
  facts.Set("Amount Spent", amount);
  // This key stays "Source" even in games that use "Sink" for coins and gems. No hook runs and no
  // balance is added, so anything more has to come with the extras.
  facts.Set("Source", source);
  TrackerManager::AddMissing(facts, extra);
  App::Tracker()->track(Events::GOLDEN_CURRENCY_SPENT, facts);
}

void MetaGameBehavior::AddSessionEndProperties(Json& properties) const {
  // The steps write straight into the caller's object, so it must be sent after this call, not
  // before.
  BehaviorHooks::Get().sessionEnds.Run(properties);
}
