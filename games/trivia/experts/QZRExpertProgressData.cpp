/*
 * Keeps one expert's progress: its level is derived from the stars, its cooldown from the time of
 * the last advice, and the whole is saved as JSON text. Setting up and loading both start from a
 * blank object, so nothing of an earlier expert remains.
 */
#include "games/trivia/experts/QZRExpertProgressData.h"

#include "app/support/DateTimeCheat.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/trivia/experts/QZRExpertEcon.h"

int QZRExpertProgressData::Sum(int QZRCategoryProficiencies::*stars) const {
  if (proficiencies.empty())
    Log::Warning("trying to get the level of a master with no proficiencies");
  int sum = 0;
  for (const QZRCategoryProficiencies& prof : proficiencies) sum += prof.*stars;
  return sum;
}

int QZRExpertProgressData::level() const {
  return Sum(&QZRCategoryProficiencies::currentPotential);
}

int QZRExpertProgressData::maxLevel() const {
  return Sum(&QZRCategoryProficiencies::maxPotential);
}

// With a cooldown of 24 hours, advice given 20 hours ago leaves 4 hours; after 30 hours the result
// is -6, not 0.
TimeSpan QZRExpertProgressData::CooldownLeft() const {
  return lastHelpUsed + TimeSpan::FromHours(QZRExpertEcon::getExpertCooldown()) -
         DateTimeCheat::UtcNow();
}

void QZRExpertProgressData::SetupNewExpert(const QZRExpert& me, bool autoUnlock) {
  *this = {};
  name = me.expertName;
  unlocked = autoUnlock;
  proficiencies = me.myProfs;
  for (auto& prof : proficiencies) prof.currentPotential = prof.defaultPotential;
}

// The first call on a locked expert unlocks it and takes one card, leaving the stars alone. Later
// calls add one star to a random proficiency that has room: with 2 of 2 and 1 of 3, the second
// must grow. If all are full, nothing changes.
void QZRExpertProgressData::UpgradeExpert() {
  if (!std::exchange(unlocked, true)) {
    cardsOwned = std::max(0, cardsOwned - 1);
    return;
  }
  std::vector<int*> growing;
  for (auto& prof : proficiencies)
    if (prof.currentPotential < prof.maxPotential) growing.push_back(&prof.currentPotential);
  if (!growing.empty()) ++*Random().Pick(growing);
}

std::string QZRExpertProgressData::Serialize() const {
  Json stars = Json::EmptyArray();
  for (const auto& prof : proficiencies) stars.Add(prof.Serialize());
  return Json()
      .Set("n", name)
      .Set("ul", unlocked)
      .Set("co", cardsOwned)
      .Set("lh", ToText(lastHelpUsed))
      .Set("pf", stars)
      .Write();
}

void QZRExpertProgressData::Deserialize(std::string_view text) {
  *this = {};
  const Json stored = Json::Parse(text).value_or(Json());
  if (!stored.IsObject() || stored.empty()) return Log::Warning("no valid persistant data");
  name = stored["n"].Text();
  unlocked = stored["ul"].Bool();
  cardsOwned = stored["co"].Int();
  if (!FromText(stored["lh"].Text(), lastHelpUsed)) lastHelpUsed = {};
  // Each entry is itself JSON text, as Serialize writes it. A broken one is left out and the rest
  // are kept.
  for (const Json& entry : stored["pf"])
    if (QZRCategoryProficiencies prof; prof.Deserialize(entry.Text()))
      proficiencies.push_back(std::move(prof));
}
