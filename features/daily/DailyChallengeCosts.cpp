/*
 * Keeps a running account of coins, by the name of what they were paid for, as one JSON object in
 * CKeystash. Add raises an entry, Had strikes it as used up, and GiveBack strikes it and refunds
 * the coins. Each call reads the stored object afresh, so there is no copy in memory to keep in
 * step.
 */
#include "features/daily/DailyChallengeCosts.h"

#include "app/Games.h"
#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Json.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "words/hints/HintHooks.h"
#include "words/hints/HintPrice.h"

static constexpr std::string_view kCosts = "dc_costs", kRetry = "daily challenge ";

static Json OpenCosts() {
  const Json costs = CKeystash::GetJson(kCosts);
  // A missing or malformed save counts as an empty account.
  return costs.IsObject() ? costs : Json::EmptyObject();
}

static const Step hintPaid(kWordGames, HintHooks::Get().paid, 0, [](const HintPrice& price) {
  if (!WGDailyChallengeManager::PlayingChallenge()) return;
  const bool todays = WGDailyChallengeManager::Instance()->Status.playingPersistentLevel;
  DailyChallengeCosts::Add(
      todays ? DailyChallengeCosts::kTodaysHints : DailyChallengeCosts::kMissedHints, price.coins);
});

// A play that began in December may end in January.
static std::string RetriesOf(int month) {
  const DateTime today = DateTimeCheat::Today();
  // In January, month 12 is greater than 1, so the year before is taken. The closing dash matters
  // to the prefix test below: without it, month 1 would also match 10, 11 and 12.
  return Concat(kRetry, today.year() - (month > today.month()), "-", month, "-");
}

std::string DailyChallengeCosts::RetryOf(int month, int day, bool morning) {
  return Concat(RetriesOf(month), day, morning ? " morning" : " evening");
}

void DailyChallengeCosts::Add(std::string_view what, const Decimal& coins) {
  Json costs = OpenCosts();
  costs.Set(what, costs[what].Decimal() + coins);
  CKeystash::SetString(kCosts, costs.Write());
}

void DailyChallengeCosts::Had(std::string_view what) {
  Paid(what).Had();
  Json costs = OpenCosts();
  if (costs.Remove(what)) CKeystash::SetString(kCosts, costs.Write());
}

void DailyChallengeCosts::GiveBack(std::string_view what) {
  const Decimal coins = OpenCosts()[what].Decimal();
  if (coins <= 0) return;
  // Struck off before the refund, so that a second call finds nothing and cannot pay twice.
  Had(what);
  Price{coins, CurrencyType::credits, {}}.Refund();
}

void DailyChallengeCosts::GiveBackRetriesOfOtherMonths() {
  // The loop runs over its own copy, since GiveBack rewrites the stored object on the way.
  const Json costs = OpenCosts();
  const std::string ofThisMonth = RetriesOf(DateTimeCheat::Today().month());
  for (const auto& [what, coins] : costs.Members())
    if (what.starts_with(kRetry) && !what.starts_with(ofThisMonth)) GiveBack(what);
}
