#include "features/daily/DailyChallengeReward.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Json.h"
#include "events/frame/EventProgression.h"
#include "features/daily/DailyHooks.h"

static constexpr std::string_view kOwed = "dc_reward_owed";

void DailyChallengeReward::Owe() const {
  PayOwed();  // of a level whose end the player did not wait for
  KeptProgress::WriteKey(kOwed, Json().Set("coins", coins).Set("golden", golden));
}

void DailyChallengeReward::OweGalaBonus(int stars) {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  Json stored = KeptProgress::ReadKey(kOwed);
  if (!gala || !gala->subscribed() || !stored.IsObject() || stored.Has("gala")) return;
  stored.Set("gala",
             Json().Set("coins", gala->coinReward(stars)).Set("golden", gala->appleReward(stars)));
  KeptProgress::WriteKey(kOwed, stored);
}

std::optional<DailyChallengeReward> DailyChallengeReward::Owed() {
  const Json stored = KeptProgress::ReadKey(kOwed);
  if (!stored.IsObject()) return std::nullopt;
  return DailyChallengeReward{stored["coins"].Decimal(), stored["golden"].Int()};
}

void DailyChallengeReward::Forfeit() {
  KeptProgress::DeleteKey(kOwed);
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
