// The letter bank: the sum of what a club's members have banked. Games roll and pay the gifts
// themselves; the server says who takes part and remembers which gifts were taken.

#include "server/contests/ClubShares.h"

#include <algorithm>

namespace {

constexpr double kLettersPerLevel = 32;

void UploadLetterBank(ServerCall& call, const EventRun& run, const Json& sent, Json& progress) {
  ClubShares::Enlist(call, progress);
  // "bank" is all of the player's letters so far.
  Standings::TakePoints(call, run, Json().Set("total", sent["bank"]), "bank", progress);
  for (const char* gift : {"rewarded_1", "rewarded_2", "rewarded_3"})
    if (sent[gift].Bool()) progress.Set(gift, true);
}

void DescribeLetterBank(ServerCall& call, const EventRun& run, Json& data) {
  const std::optional<ClubSummary> club = ClubShares::CallersClub(call, run);
  data.Set("eligible", club.has_value());
  if (!club) return;
  std::vector<Standing> banks = ClubShares::Of(call, run, *club, "bank", kLettersPerLevel);
  Standings::Sort(banks);
  Json rankings = Json::EmptyArray();
  for (const Standing& bank : banks)
    rankings.Add(Standings::Entry(call, bank, "bank").Set("id", bank.seat));
  const auto participants =
      std::ranges::count_if(banks, [](const Standing& bank) { return bank.score > 0; });
  const bool mayWin = std::ssize(club->members) >= data["reward_req"]["members"].Int(5) &&
                      participants >= data["economy"]["ptcps_req"].Int(3);
  data.Edit("reward_req").Set("eligible", mayWin);
  data.Set("club_total", ClubShares::Sum(banks)).Set("rankings", rankings);
}

const LiveEvents::Rules kLetterBankRules("LetterBank", {.upload = UploadLetterBank,
                                                        .describe = DescribeLetterBank,
                                                        .hasResult = true});

}  // namespace
