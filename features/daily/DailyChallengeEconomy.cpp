/*
 * Reads the rules of the daily challenge from JSON and builds levels by them. Read passes
 * everything through one Reader, and a single value that does not fit voids the whole result.
 * GenerateLevel lets RunLevelGenerationPrep draw a size for the player's stars and then has a
 * generator build it. The drawn size is written into ChallengeDefinition, which therefore holds
 * both the fixed rules and the state of the latest draw.
 */
#include "features/daily/DailyChallengeEconomy.h"

#include "app/behavior/GameplayBehavior.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/WordLevelGen.h"

// ---- tiers ----

int StarTier::LettersFor(float roll) const {
  // Adds up the chances until they pass the roll. With 0.2 for 5 letters, 0.5 for 6 and 0.3 for 7,
  // a roll of 0.6 passes at 0.7 and gives 6. If the chances add up to less than the roll, the last
  // entry serves; with no entries the result is 0.
  float sum = 0;
  for (const auto& [letters, chance] : Probabilities)
    if ((sum += chance) > roll) return letters;
  return Probabilities.empty() ? 0 : Probabilities.back().first;
}

std::string StarTier::ToJSON() const {
  Json chances = Json::EmptyObject();
  for (const auto& [letters, chance] : Probabilities) chances.Set(ToText(letters), chance);
  return Format("tier max words: {0}, probabilities: {1}", MaximumIndex, chances);
}

const StarTier* StarTiers::For(int stars) const {
  // Takes the first tier that reaches the stars, so the tiers must be listed by rising maximum.
  // With maxima 5 and 10, 5 stars get the first, 6 the second, and 40 the second as well. The
  // pointer leads into Tiers and lasts only as long as that list is unchanged.
  for (const StarTier& tier : Tiers)
    if (tier.MaximumIndex >= stars) return &tier;
  return Tiers.empty() ? nullptr : &Tiers.back();
}

// ---- reading ----

namespace {

// Notes whatever does not fit, and reads on.
struct Reader {
  // Only ever goes from true to false, so one check at the end covers all that was read.
  bool good = true;

  int Whole(std::string_view text) {
    int number = 0;
    // Thousands may be set off by commas: "1,200" reads as 1200. A negative number or other text
    // clears `good`; what is returned then does not matter, as Read drops the result.
    good &= FromText(Replace(text, ",", ""), number) && number >= 0;
    return number;
  }
  int WholeOrZero(const Json& value) { return value.IsNull() ? 0 : Whole(value.Text()); }

  std::vector<int> List(const Json& list) {
    // A missing list is allowed and reads as empty; any other type is a misfit.
    good &= list.IsNull() || list.IsArray();
    std::vector<int> numbers;
    for (const Json& item : list) numbers.push_back(Whole(item.Text()));
    return numbers;
  }

  DailyChallengeDefinition Definition(const Json& source) {
    DailyChallengeDefinition definition;
    definition.MinRequiredLength = WholeOrZero(source["min_req_length"]);
    definition.CoinReward = WholeOrZero(source["coin_rew"]);
    definition.GoldenRewards = List(source["golden_rewards"]);
    definition.StarThresholds = List(source["s_thr"]);
    const Json& counts = source["letters_word_count"];
    good &= counts.IsNull() || counts.IsObject();
    for (const auto& [letters, range] : counts.Members())
      definition.LettersWordCount[Whole(letters)] = List(range);
    return definition;
  }

  StarTiers Tiers(const Json& list) {
    good &= list.IsArray();
    StarTiers tiers;
    for (const Json& source : list) {
      StarTier& tier = tiers.Tiers.emplace_back();
      tier.MaximumIndex = Whole(source["max"].Text());
      good &= source["prob"].IsObject();
      for (const auto& [letters, text] : source["prob"].Members()) {
        float chance = 0;
        good &= FromText(text.Text(), chance);
        // Kept in the order of the source, which is the order in which LettersFor adds them up.
        tier.Probabilities.emplace_back(Whole(letters), chance);
      }
    }
    return tiers;
  }
};

}  // namespace

std::optional<DailyChallengeEconomy> DailyChallengeEconomy::Read(const Json& source) {
  Reader read{source.IsObject()};
  DailyChallengeEconomy economy;
  economy.RetryCosts = {read.WholeOrZero(source["retry_costs"]["current_day"]),
                        read.WholeOrZero(source["retry_costs"]["missed_days"])};
  economy.RequiredMonthlyStars = read.WholeOrZero(source["required_monthly_stars"]);
  economy.RequiredWeeklyStars = read.WholeOrZero(source["required_weekly_stars"]);
  // An absent section is no misfit. It stays unset, and RunLevelGenerationPrep then refuses to
  // draw.
  if (source.Has("challenge_definition"))
    economy.ChallengeDefinition = read.Definition(source["challenge_definition"]);
  if (source.Has("star_tiers")) economy.StarTiers = read.Tiers(source["star_tiers"]);
  if (!read.good) return std::nullopt;
  return economy;
}

// ---- levels ----

std::shared_ptr<GameLevel> DailyChallengeEconomy::GenerateLevel(int stars, StarTier& tier) {
  constexpr int kMostBuilds = 21;  // of the older generator, which often misses the count
  std::shared_ptr<GameLevel> level;
  // The size is drawn anew for each try. If the first draw fails the result is null; if a later
  // one fails, or all tries miss, the last level built is returned although its word count is out
  // of range.
  for (int builds = 0; builds < kMostBuilds && RunLevelGenerationPrep(stars, tier); ++builds) {
    const DailyChallengeDefinition& rules = *ChallengeDefinition;
    const int fewest = rules.MinRequiredWordsAmount, most = rules.MaxRequiredWordsAmount;
    const int words = Random().FromTo(fewest, most);
    // The newer generator gets the drawn count as both bounds, and its first result is final.
    if (Gameplay().UseNewLevelGen())
      return WordLevelGen::Instance()->GetDynamicDailyChallengeLevel(rules.LettersLength, words,
                                                                     words);
    DynamicLevelBuildParams wanted;
    wanted.levelWordLength = rules.LettersLength;
    wanted.amountRequired = words;
    wanted.common_minRequiredWordLength = wanted.uncommon_minRequiredWordLength =
        wanted.rare_minRequiredWordLength = rules.MinRequiredLength;
    wanted.calculateAvailableExtraRequired = false;
    wanted.runWordRemoval = true;
    level = LXZDataParser::Instance()->GetDynamicDailyChallengeLevel(wanted);
    // Anything within the range will do, not just the count asked for: with 8 to 12 allowed and 10
    // drawn, a level of 9 words is taken.
    if (level && level->actualWordCount >= fewest && level->actualWordCount <= most) break;
  }
  return level;
}

// Draws the size of the next level.
bool DailyChallengeEconomy::RunLevelGenerationPrep(int stars, StarTier& tier) {
  if (!ChallengeDefinition || !StarTiers) return false;
  const StarTier* const found = StarTiers->For(stars);
  if (!found) return false;
  // The caller's tier is set before the range is checked, so it may change even when the draw
  // fails.
  tier = *found;

  DailyChallengeDefinition& rules = *ChallengeDefinition;
  const auto range = rules.LettersWordCount.find(tier.LettersFor(Random().FloatBelowOne()));
  // Fails when the drawn number of letters has no entry, or one without both a lower and an upper
  // bound. An entry of 8 and 12 for 6 letters gives a length of 6 and 8 to 12 words.
  if (range == rules.LettersWordCount.end() || range->second.size() < 2) return false;
  rules.LettersLength = range->first;
  rules.MinRequiredWordsAmount = range->second[0];
  rules.MaxRequiredWordsAmount = range->second[1];
  return true;
}
