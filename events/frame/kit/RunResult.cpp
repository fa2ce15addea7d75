#include "events/frame/kit/RunResult.h"

#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"

static constexpr std::pair<std::string_view, std::string_view> kBalanceOf[] = {
    {"credits", "player_credits"},
    {"gems_won", "player_gems"},
    {"golden_plain", "player_stars"},
    {"pets_food", "player_pet_food"}};

std::string RunResult::Once(std::string_view run) {
  return Concat(run, " result");
}

WonPrize RunResult::StillDue(WonPrize prize) {
  const Json had = Prefs::GetJson(Ledger::kById)[prize.once];
  for (auto& [type, amount] : prize.things)
    for (const auto& [name, balance] : kBalanceOf)
      if (type == name) amount -= had[balance].Decimal();
  std::erase_if(prize.things, [](const auto& thing) { return thing.second <= 0; });
  return prize;
}
