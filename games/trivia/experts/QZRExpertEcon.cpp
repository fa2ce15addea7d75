/*
 * Reads the experts and the level costs from two text resources and answers questions about them.
 * Load has to run before the lookups by rarity, and it appends without clearing, so a second call
 * would list everything twice. The sections hold pointers into the deque of experts, whose
 * elements keep their addresses as it grows at the end. The cooldown and the card odds come from
 * QZREcon instead.
 */
#include "games/trivia/experts/QZRExpertEcon.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertProgressData.h"

#include <algorithm>

void QZRExpertEcon::Load() {
  LoadExperts();
  const Json economy =
      Json::Parse(Resources::Text("games/trivia/experts/economy").value_or("")).value_or(Json());
  for (const Json& name : economy["defaults"]) defaultUnlockedExperts.push_back(name.Text());
  for (const auto& [rarity, levels] : economy["levels"].Members()) {
    ExpertCardEcon& table = expertLevelUpEcon.emplace_back();
    FromText(rarity, table.rarity);
    for (const Json& level : levels)
      table.myReqs.push_back({level["level"].Int(), level["cards"].Int(), level["coins"].Int()});
  }
}

// A line without a tab begins a section.
void QZRExpertEcon::LoadExperts() {
  const std::string file = Resources::Text("games/trivia/experts/experts").value_or("");
  for (const std::string& line : Split(file, "\n", EmptyParts::Drop)) {
    if (line.starts_with("//")) continue;
    // An expert line before the first section has nowhere to go and ends in the error, as does one
    // that SetupExpert refuses.
    if (!Contains(line, "\t"))
      econs.push_back({line});
    else if (QZRExpert expert; !econs.empty() && expert.SetupExpert(line))
      econs.back().experts.push_back(&all_.emplace_back(std::move(expert)));
    else
      Log::Error("No expert: ", line);
  }
}

int QZRExpertEcon::getExpertCooldown() {
  return QZREcon::Get().expertCooldownHours;
}

const std::map<QZRExpertRarites, int>& QZRExpertEcon::getCardRarityProbabilities() {
  return QZREcon::Get().expertOdds;
}

// Gives null for a level without a row, such as 0 in the default table, so the caller has to test
// the result.
const QZRExpertEcon::Outcomes* QZRExpertEcon::getOutcomesByLevel(int level) const {
  if (const auto row = expertProbibilites.find(level); row != expertProbibilites.end())
    return &row->second;
  Log::Warning("no expert outcome econ found for a proficiency level ", level);
  return nullptr;
}

const ExpertCardEcon* QZRExpertEcon::cardEconOf(QZRExpertRarites rarity) const {
  const auto table = std::ranges::find(expertLevelUpEcon, rarity, &ExpertCardEcon::rarity);
  return table == expertLevelUpEcon.end() ? nullptr : &*table;
}

const ExpertLevelReq* QZRExpertEcon::getReqFromExpert(const QZRExpert& exp,
                                                      const QZRExpertProgressData* prog) const {
  const ExpertCardEcon* const table = cardEconOf(exp.rarity);
  if (!table) return nullptr;
  // The first row at or above this level wins, which is why the rows must stand lowest first. At
  // level 4 the search starts from 5; if the table has rows for 4 and 6, it returns the one for 6.
  const int lowest = prog ? prog->level() + 1 : exp.totalDefault;
  for (const ExpertLevelReq& req : table->myReqs)
    if (req.targetLevel >= lowest) return &req;
  return nullptr;
}
