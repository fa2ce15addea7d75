#include "features/daily/DailyChallengeReward.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "economy/purchases/PurchaseExtra.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/data/Json.h"
#include "events/frame/EventProgression.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"

static constexpr std::string_view kOwed = "dc_reward_owed";

void DailyChallengeReward::Owe() const {
  PayOwed();  // of a level whose end the player did not wait for
  KeptProgress::WriteKey(kOwed, Json().Set("coins", coins).Set("golden", golden));
}

// None where it is owed already, or nothing to which it would be added.
static Json MissingGalaBonus() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  const Json stored = KeptProgress::ReadKey(kOwed);
  if (!gala || !gala->running() || !stored.IsObject() || stored.Has("gala")) return {};
  const int stars = WGDailyChallengeManager::Instance()->Status.lastPlayedLevel.stars;
  return Json().Set("coins", gala->coinReward(stars)).Set("golden", gala->appleReward(stars));
}

static void AddToOwed(const Json& galaBonus) {
  KeptProgress::WriteKey(kOwed, KeptProgress::ReadKey(kOwed).Set("gala", galaBonus));
}

void DailyChallengeReward::OweGalaBonus() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  if (!gala || !gala->subscribed()) return;
  if (const Json bonus = MissingGalaBonus(); !bonus.IsNull()) AddToOwed(bonus);
}

// Who buys the ticket while a reward waits gets it whenever the ticket arrives.
static Json GalaBonusWith(const PurchaseModel& purchase) {
  return purchase.IsGoldenTicket() ? MissingGalaBonus() : Json();
}
static const PurchaseExtra galaBonus(kWordGames, "daily_gala_bonus",
                                     {GalaBonusWith, [](const Json& bonus) {
                                        AddToOwed(bonus);
                                        DailyChallengeReward::PayLeft();
                                      }});

std::optional<DailyChallengeReward> DailyChallengeReward::Owed() {
  const Json stored = KeptProgress::ReadKey(kOwed);
  if (!stored.IsObject()) return std::nullopt;
  return DailyChallengeReward{stored["coins"].Decimal(), stored["golden"].Int()};
}

// At the start, tracking has to be ready first.
void DailyChallengeReward::PayLeft() {
  if (!Owed() || SceneDictator::IsInGameScene() || !ZareRir::DeferredEventHasFired()) return;
  PayOwed();
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

std::optional<DailyChallengeReward::Bonus> DailyChallengeReward::PayOwed() {
  std::optional<DailyChallengeReward> owed = Owed();
  if (!owed) return std::nullopt;
  std::optional<Bonus> gala;
  if (const Json stored = KeptProgress::ReadKey(kOwed)["gala"]; stored.IsObject())
    gala = Bonus{stored["coins"].Decimal(), stored["golden"].Int()};
  KeptProgress::DeleteKey(kOwed);

  Json coinFacts = Json().Set("Base Reward", owed->coins);
  Json goldenFacts = Json().Set("Base Reward", owed->golden);
  if (gala) {
    owed->coins += gala->coins;
    owed->golden += gala->golden;
    coinFacts.Set("Golden Gala Bonus", gala->coins);
    goldenFacts.Set("Golden Gala Bonus", gala->golden);
  }
  goldenFacts.Set("Daily Challenge", true);

  if (owed->coins > 0) App::Player()->AddCredits(owed->coins, FREE_COINS_SOURCE, {}, coinFacts);
  if (auto* const bank = VazezeZudozaZuvivir::Instance(); bank && owed->golden > 0)
    bank->CreditBalance(owed->golden, FREE_COINS_SOURCE, true, {}, false, goldenFacts);
  return gala;
}
