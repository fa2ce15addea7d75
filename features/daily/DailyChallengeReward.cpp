/*
 * Files the coins and golden of a finished level as a prize, beside an empty second prize for the
 * gala's share. That share is filled in later, by OweGalaBonus for a subscriber or through the
 * purchase of a golden ticket while the level's prize waits. PayOwed then gives the sum of both
 * and hands back the gala's part.
 */
#include "features/daily/DailyChallengeReward.h"

#include "app/Rewards.h"
#include "app/due/Winnings.h"
#include "common/Localization.h"
#include "economy/purchases/PurchaseExtra.h"
#include "economy/purchases/PurchaseModel.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "net/ServerHandler.h"

// The gala's share is a prize of its own: its ticket may arrive when the level's is taken.
static constexpr std::string_view kLevelPrize = "daily level", kGalaPrize = "daily level's gala";

static WonPrize PrizeOf(const DailyChallengeReward& reward, std::string_view id) {
  WonPrize prize{.id = std::string(id),
                 .wonIn = Localization::Localize("daily_challenge_upper", "DAILY CHALLENGE"),
                 .source = std::string(DailyChallengeReward::FREE_COINS_SOURCE)};
  prize.Add("credits", reward.coins);
  prize.Add("golden_plain", reward.golden);
  return prize;
}

static DailyChallengeReward Kept(std::string_view id) {
  // Where no such prize waits, the amounts are read from an empty one, so callers need no check of
  // their own.
  const WonPrize prize = Winnings::Find(id).value_or(WonPrize());
  return {prize.AmountOf("credits"), prize.AmountOf("golden_plain").ToInt()};
}

static DailyChallengeReward Read(const Json& stored) {
  return {stored["coins"].Decimal(), stored["golden"].Int()};
}

void DailyChallengeReward::Owe(std::string_view level) const {
  WonPrize prize = PrizeOf(*this, kLevelPrize);
  // An empty level leaves `once` unset, and the prize is then not tied to any one level.
  if (!level.empty()) prize.once = Concat(kLevelPrize, " ", level);
  Winnings::KeepNext(prize);
  Winnings::KeepNext(PrizeOf({}, kGalaPrize));
}

DailyChallengeReward DailyChallengeReward::Owed() {
  return Kept(kLevelPrize);
}

// ---- the gala ----

// None where it is won already, or nothing to which it would be added.
static DailyChallengeReward MissingGalaBonus() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  if (!gala || !gala->running() || !Winnings::Find(kLevelPrize) || Winnings::Find(kGalaPrize))
    return {};
  // The bonus depends on these stars, so lastPlayedLevel must already be the level whose prize
  // waits.
  const int stars = WGDailyChallengeManager::Instance()->Status.lastPlayedLevel.stars;
  return {gala->coinReward(stars), gala->appleReward(stars)};
}

static void AddGalaBonus(const DailyChallengeReward& bonus) {
  const WonPrize prize = PrizeOf(bonus, kGalaPrize);
  if (!prize.things.empty()) Winnings::Keep(prize);
}

void DailyChallengeReward::OweGalaBonus() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  if (gala && gala->subscribed()) AddGalaBonus(MissingGalaBonus());
}

// Who buys the ticket while a reward waits gets it whenever the ticket arrives.
static Json GalaBonusWith(const PurchaseModel& purchase) {
  if (!purchase.IsGoldenTicket()) return {};
  // Worked out with the purchase and carried along as JSON: on arrival these amounts are filed,
  // whatever was played in between.
  const DailyChallengeReward bonus = MissingGalaBonus();
  return Json().Set("coins", bonus.coins).Set("golden", bonus.golden);
}
static const PurchaseExtra galaBonus(kWordGames, "daily_gala_bonus",
                                     {GalaBonusWith, [](const Json& bonus) {
                                        AddGalaBonus(Read(bonus));
                                        // Comes after the bonus is filed, so that whoever is told
                                        // of the awards can find it.
                                        ServerHandler::AwardsArrived().Run();
                                      }});

// ---- going on ----

DailyChallengeReward DailyChallengeReward::PayOwed() {
  // Both are read before the Taking objects below are made, which then stay in scope while the
  // amounts are given.
  const DailyChallengeReward level = Kept(kLevelPrize), gala = Kept(kGalaPrize);

  Json coinFacts = Json().Set("Base Reward", level.coins);
  Json goldenFacts = Json().Set("Base Reward", level.golden);
  if (gala.coins > 0) coinFacts.Set("Golden Gala Bonus", gala.coins);
  if (gala.golden > 0) goldenFacts.Set("Golden Gala Bonus", gala.golden);
  goldenFacts.Set("Daily Challenge", true);

  // All of it comes by the level's name, which both devices know.
  const Winnings::Taking galaPrize(kGalaPrize), prize(kLevelPrize);
  // A level's 50 coins and the gala's 20 are given once, as 70; the facts still tell the 50 and
  // the 20 apart.
  const Decimal coins = level.coins + gala.coins;
  const int golden = level.golden + gala.golden;
  if (coins > 0) Rewards::Give("credits", coins, {FREE_COINS_SOURCE, {}, coinFacts});
  if (golden > 0) Rewards::Give("golden_plain", golden, {FREE_COINS_SOURCE, {}, goldenFacts});
  return gala;
}
