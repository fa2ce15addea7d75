/*
 * Settles the last recommended game, picks the next one, and holds that choice until its window
 * has been seen. The start request asks isAvailableAndMustShow, which leads through
 * CheckAvailableAndPrepare to CheckPromoAndFlag and then TryPickAPromo. The window reads the
 * public promo fields and reports back through JustShown. Dates and the count of vain showings lie
 * in the player's properties, the marks of promoted games in PromotedGames, and the current record
 * in Prefs.
 */
#include "features/gameoftheday/GameOfTheDay.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "economy/ads/AdsManager.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "features/gameoftheday/GameOfTheDayWindowPanelry.h"
#include "ui/windows/StartPopups.h"

DESCRIBE(GameOfTheDay, Component) {}
static const GameManager<GameOfTheDay> manager(kAllGames, "GameOfTheDay", 90);
// isAvailableAndMustShow stands last because it changes kept state: asked in a game without this
// popup, it could settle and choose promos that are never shown.
static const StartRequest popup(kAllGames, 180, [](Arrival&) {
  GameOfTheDay* const promotion = GameOfTheDay::Instance();
  if (promotion && MetaGame().supportsGOTDPopup() && promotion->isAvailableAndMustShow())
    MetaGame().ShowPanelryMonolith<GameOfTheDayWindowPanelry>();
});

static constexpr int kPauseDays = 21;

static PlayerProperties& Kept() {
  return *App::Player()->properties;
}

static std::string PackageOf(const Json& record) {
  return Trim(record["package_name"].Text());
}

// ---- when ----

bool GameOfTheDay::canShow() {
  TrueTime::MendKept(Kept().GOTDLastShownTime);
  // A full day counts, not the calendar date: after a showing on Monday at 18:00 the next may come
  // just after 18:00 on Tuesday.
  return DateTimeCheat::UtcNow() > Kept().GOTDLastShownTime.AddDays(1);
}

bool GameOfTheDay::isAvailableAndMustShow() {
  // Settling the last game and choosing the next both depend on IsInstalled, so nothing is decided
  // before the apps are fetched.
  if (!canShow() || !InstalledAppsPlugin::Fetched()) return false;
  // One that was never seen does not count as turned down.
  if (!waitsToBeShown_) CheckAvailableAndPrepare(InstalledAppsPlugin::NetworkPromos());
  return isAvailable_;
}

void GameOfTheDay::JustShown() {
  // With this cleared, the next permitted check settles this game and chooses another instead of
  // offering it again.
  waitsToBeShown_ = false;
  Kept().GOTDLastShownTime = DateTimeCheat::UtcNow();
  Kept().Save(true);
}

void GameOfTheDay::CheckAvailableAndPrepare(const Json& networkPromos) {
  // Taken back first, so that each early return below leaves no offer standing.
  isAvailable_ = false;
  // An empty list has to stop here, because TryPickAPromo reads entry 0 without asking.
  if (!GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), AdsManager::playerLevel_gotd) ||
      networkPromos.empty())
    return;
  // Has to come before the pause is tested, since it may itself begin the pause.
  CheckPromoAndFlag();
  TrueTime::MendKept(Kept().GOTDDontShowUntil, DateTimeCheat::UtcNow().AddDays(kPauseDays));
  if (DateTimeCheat::UtcNow() < Kept().GOTDDontShowUntil) return;
  Kept().GOTDDontShowUntil = DateTime::Earliest();

  const Json record = TryPickAPromo(networkPromos);
  if (record.IsNull()) return Log::Info("Cannot pick a game from networkPromos");
  PersistCurrentPromo(record);
  promoPackageName = PackageOf(record);
  promoName = record["name"].Text();
  promoIconImageUrl = record["asset"].Text();
  // CheckPromoAndFlag looks for this entry later. No INSTALLED mark is overwritten, as IsCandidate
  // turns such games away.
  App::Player()->PromotedGames[promoPackageName] = NON_INSTALLED;
  isAvailable_ = waitsToBeShown_ = true;
  App::Player()->SaveState();
}

void GameOfTheDay::CheckPromoAndFlag() {
  constexpr int kShowingsBeforePause = 6;
  const std::string package = PackageOf(LoadCurrentPromo());
  if (package.empty()) return;
  auto& promoted = App::Player()->PromotedGames;
  const auto entry = promoted.find(package);
  // The mark outlasts the app: IsCandidate refuses the game even when it has been removed again.
  if (entry != promoted.end() && InstalledAppsPlugin::IsInstalled(package))
    entry->second = INSTALLED;

  // A reference into the properties, so the changes below are what Save writes.
  int& inVain = Kept().GOTDDaysSeenWoInstallation;
  if (entry != promoted.end() && entry->second == INSTALLED) {
    // An installation wipes out earlier vain showings. Otherwise a count of 5 becomes 6, which
    // sets the pause and starts again from 0.
    inVain = 0;
  } else if (++inVain >= kShowingsBeforePause) {
    Kept().GOTDDontShowUntil = DateTimeCheat::UtcNow().AddDays(kPauseDays);
    inVain = 0;
  }
  Kept().Save(true);
  // Without the stored record the next call returns early, so one showing is not counted twice.
  ClearCurrentPromo();
}

// ---- which ----

static bool IsCandidate(const Json& record) {
  const std::string package = PackageOf(record);
  if (package.empty() || package == App::Configuration()->appConfig->Key("packageName"))
    return false;
  const auto& promoted = App::Player()->PromotedGames;
  const auto entry = promoted.find(package);
  return !InstalledAppsPlugin::IsInstalled(package) &&
         (entry == promoted.end() || entry->second != GameOfTheDay::INSTALLED);
}

Json GameOfTheDay::TryPickAPromo(const Json& networkPromos) {
  // A manual entry has precedence only at the head of the list. If it is no candidate, the draw
  // goes over the whole list, where IsCandidate rejects it again.
  const Json manual = TryPickAPromo_Manual(networkPromos[0]);
  return manual.IsNull() ? TryPickAPromo_Dynamic(networkPromos) : manual;
}

Json GameOfTheDay::TryPickAPromo_Manual(const Json& head) {
  return head["manual"].Bool() && IsCandidate(head) ? head : Json();
}

Json GameOfTheDay::TryPickAPromo_Dynamic(const Json& networkPromos) {
  std::vector<Json> candidates;
  for (const Json& record : networkPromos)
    if (IsCandidate(record)) candidates.push_back(record);
  return candidates.empty() ? Json() : Random().Pick(candidates);
}

// ---- the last one, kept until it is settled ----

void GameOfTheDay::PersistCurrentPromo(const Json& record) {
  Prefs::SetJson(current_promo_key, record);
}

Json GameOfTheDay::LoadCurrentPromo() {
  return Prefs::GetJson(current_promo_key);
}

void GameOfTheDay::ClearCurrentPromo() {
  promoPackageName = promoName = promoIconImageUrl = "";
  PersistCurrentPromo(Json());
  App::Player()->SaveState();
}
