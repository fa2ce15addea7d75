/*
 * Turns the server's knobs into the tuning values of the trivia game, and answers what also
 * depends on the player, such as the cost of the next quiz. Knobs() ties keys to fields of this
 * object; ReadFromKnobs() then corrects a limit and tries to hand out the starting lives. The
 * entry multiplier lives in CKeystash rather than here, under one key for the index in play and
 * one for the index to return to. The custom knob readers keep the old value wherever they refuse
 * a new one.
 */
#include "games/trivia/econ/QZREcon.h"

#include "app/App.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "games/trivia/bank/QZRDataParser.h"

#include <algorithm>

// Both hold an index into variableMultipliers, not the multiple itself: a stored 2 means five
// times the stars by default.
static constexpr std::string_view kMultiplierKey = "curMulti", kChosenKey = "chosenMulti";
static const Choice chosenEntry("lastMultiChange", kChosenKey);
// Floor for dynamicQuizEntryCost(), whatever the knobs say.
static constexpr int kLeastEntryCost = 100;
// Far beyond all tuning, and far from where sums and dates overflow.
static constexpr int kMost = 100'000;

QZREcon& QZREcon::Get() {
  return *App::GetGameSepeciticEcon<QZREcon>();
}

const std::map<int, int>& QZREcon::quizLength() const {
  // The case of the letter does not matter, and every bucket other than "a" gets the B table. At
  // level 60 the defaults give 5 questions in either; at level 30 they give 4 in A and 5 in B.
  return EqualsIgnoreCase(App::Player()->playerBucket, "a") ? quizLengthBucketA : quizLengthBucketB;
}

// ---- entry ----

int QZREcon::currentMultiplier() const {
  // While the feature is locked the stored index is ignored but not erased, so it counts again
  // once the level is met.
  if (!IsEnabledAndLevelMet(App::Player()->level(), variableEntryUnlock)) return 0;
  const int index = CKeystash::GetInt(kMultiplierKey);
  // A stored index may lie outside the table, for example if the table is shorter than when it was
  // saved; it then falls back to the first entry.
  return index >= 0 && index < std::ssize(variableMultipliers) ? index : 0;
}

// Changes only the index in play, so GoBackToChosenMultiplier() can still restore the other key.
// The index is clamped: with four multipliers, 7 is stored as 3 and -1 as 0.
void QZREcon::PlayWithMultiplier(int index) const {
  CKeystash::SetInt(kMultiplierKey, std::clamp<int>(index, 0, std::ssize(variableMultipliers) - 1));
}

void QZREcon::SetCurrentMultiplier(int index) const {
  PlayWithMultiplier(index);
  // Copies the stored value rather than the argument, so that the chosen index is the clamped one
  // too.
  CKeystash::SetInt(kChosenKey, CKeystash::GetInt(kMultiplierKey));
}

void QZREcon::ChooseMultiplier(int index) const {
  SetCurrentMultiplier(index);
  // Noted only on this path; SetCurrentMultiplier() alone stores the index without marking it as a
  // fresh choice.
  chosenEntry.Note();
}

void QZREcon::GoBackToChosenMultiplier() const {
  // Without a chosen index there is nothing to return to, and the index in play stays as it is.
  if (CKeystash::HasKey(kChosenKey)) PlayWithMultiplier(CKeystash::GetInt(kChosenKey));
}

int QZREcon::dynamicQuizEntryCost() const {
  const bool chosen = IsEnabledAndLevelMet(App::Player()->level(), variableEntryUnlock);
  // The index is checked against variableMultipliers but used on variableEntryCost, so the two
  // tables must keep the same length. By default index 2 costs 300; a knob that set that entry to
  // 50 would still cost 100.
  return std::max(kLeastEntryCost,
                  chosen ? variableEntryCost[currentMultiplier()] : _quizEntryCost);
}

// ---- knobs ----

// Coins or gems; coins when both are named.
static bool FromKnob(const Json& knob, QZRReward& reward) {
  const bool coins = knob.Has("c");
  // Starts below zero so that an amount that was never filled in is refused. A knob with "c" of 40
  // gives 40 coins, one with only "g" of 20 gives 20 gems, and the reward is written only after
  // the checks.
  int amount = -1;
  if (!FromKnob(knob[coins ? "c" : "g"], amount) || amount < 0 || amount > kMost) return false;
  reward = {coins ? QZRReward::COIN : QZRReward::GEM, amount};
  return true;
}

// Too large a share is refused and the old one stays, but one below 0.1 is replaced: 0.05 becomes
// 0.5, not 0.1.
static bool ReadShare(const Json& knob, float& share) {
  float read = 0;
  if (!FromKnob(knob, read) || read > kMost) return false;
  if (read < 0.1f) {
    Log::Error("getting quiz prize reward constant less than 0.1, defaulting to 0.5 as a failsafe");
    read = 0.5f;
  }
  share = read;
  return true;
}

// The array carries no names; its entries follow the key order of the map, here Common, Uncommon,
// Rare, Epic. Extra entries are ignored, and too short an array changes nothing.
static bool ReadOdds(const Json& knob, std::map<QZRExpertRarites, int>& odds) {
  if (!knob.IsArray() || knob.size() < odds.size()) {
    Log::Error("not getting prob data correctly");
    return false;
  }
  size_t index = 0;
  // A negative or unreadable entry leaves its own weight alone: 50, -1, 15, 5 over the defaults
  // gives 50, 30, 15, 5.
  for (auto& [rarity, weight] : odds)
    if (const int read = knob[index++].Int(-1); read >= 0) weight = read;
  return true;
}

static bool ReadCosts(const Json& knob, std::vector<int>& costs) {
  std::vector<int> read;
  // The length must match the present table, because currentMultiplier() indexes it unchecked.
  // That test also comes first so that min never sees an empty list while the table has entries.
  // One cost of zero or less refuses the whole list.
  if (!FromKnob(knob, read) || read.size() != costs.size() || std::ranges::min(read) <= 0)
    return false;
  costs = std::move(read);
  return true;
}

// The entries refer to fields of this very object and the lambdas capture it, so the table must
// not outlive it. A new field needs its key here to follow the server. The lower limit of 1 on
// "rv_el.s_l" keeps 0 free to mean that no knob named any lives.
KnobTable QZREcon::Knobs() {
  std::vector<GiftRewardTier>& tiers = QZRDailyBonusCoinRewardTiersV2;
  return Joined(
      GameEcon::Knobs(),
      {{"vell", veryEasyLevelLimit},
       {"elrt", extraLifeCoolDown, 0, kMost},
       {"qotd.lvl", qotdEcon.unlockLevel},
       {"qotd.rew", qotdEcon.normalReward},
       {"qotd.b_rew", qotdEcon.bonusReward},
       {"tcw.gk", primaryCategoryOdds[QZRCategoryID::General], 0, kMost},
       {"tcw.s", primaryCategoryOdds[QZRCategoryID::Sports], 0, kMost},
       {"tcw.e", primaryCategoryOdds[QZRCategoryID::Entertainment], 0, kMost},
       {"lc_c", playLastCategoryCost, 0, kMost},
       {"e_c.gc", askExpertGemCost, 0, kMost},
       {"e_c.cd_h", expertCooldownHours, 0, kMost},
       {"e_c.crw", expertOdds, [this](const Json& knob) { return ReadOdds(knob, expertOdds); }},
       {"gem_lbt", lowGemThreshold},
       {"cat_eu.lvl", earlyCategoryUnlockLevel},
       {"cat_eu.cost", earlyCategoryUnlockCost, 0, kMost},
       {"vpc.lvl", variableEntryUnlock},
       {"vpc.vpl_cr", variableLevelCompleteRewardEnabled},
       {"vpc.qsc", variableEntryCost,
        [this](const Json& knob) { return ReadCosts(knob, variableEntryCost); }},
       {"qcpc", quizRewardConstant,
        [this](const Json& knob) { return ReadShare(knob, quizRewardConstant); }},
       {"strk_max", maxStreak, 0, kMost},
       {"h_r.lvl", hintReminderUnlockLevel},
       {"h_r.nh_lvls", hintReminderLevelInterval, 0, kMost},
       {"h_r.mv", hintReminderMaxViews},
       {"mcr_ul", multiplierRedrawUnlockLevel},
       {"rv_el.en", bonusRewardedLivesEnabled},
       {"rv_el.max_el", maxExtraLives},
       {"rv_el.num_vid", videosForExtraLife, 1, kMost},
       {"rv_el.s_l", startingLives_, 1, kMost},
       {"mc_pu", moreCategoriesShowLevel},
       {"elc", extraLifeCost, 0, kMost},
       {"caf.lvl", caf_unlockLevel},
       {"caf.f_s", caf_frequencyShown, 1, Knob::kMostTimes},
       {"caf.rew.c", caf_reward_coins, 0, Knob::kMostCoins},
       {"va_rew_gems*", rewardedVideoGemReward, 0, kMost},
       {"dly_bn_v2.cbt", tiers,
        [&tiers](const Json& knob) { return FromFilledKnob(knob, tiers); }}});
}

void QZREcon::ReadFromKnobs() {
  GameEcon::ReadFromKnobs();
  // This knob has no range in the table, so its lower limit is enforced here, after the base class
  // has read the values.
  maxExtraLives = std::max(1, maxExtraLives);
  ApplyStartingLives();
}

void QZREcon::ApplyStartingLives() {
  const Player& player = *App::Player();
  // Only a new player still at level 1 gets these lives, and only once for this object.
  if (startingLives_ == 0 || overridenInitialValues || !player.isNew || player.level() != 1) return;
  auto* const bank = QZRDataParser::Instance();
  // Returns before the flag is set, so a later call can still succeed once the saved progress is
  // there.
  if (!bank || !bank->playerPersistance) return;
  overridenInitialValues = true;
  // A knob of 3 therefore gives 2 extra lives, and a knob of 1 gives none.
  bank->playerPersistance->extraFreeLives = startingLives_ - 1;  // one is the timed life
  bank->playerPersistance->SaveProgress();
}

// ---- when categories open ----

QZREcon::QZRCategoryEcon::QZRCategoryEcon(std::string_view text, std::string_view locale)
    : locale(locale) {
  for (const std::string& line : Split(text, "\n")) {
    // Blank lines, such as the one after a final line break, are passed over without an error.
    if (line.size() < 2) continue;
    const std::vector<std::string> fields = Split(line, "\t");
    int level = 0;
    // A good line is "Birds", a tab and 5; fields after the second are ignored. A bad line is
    // logged and skipped while the rest still load, and when a name comes twice the first one
    // wins.
    if (fields.size() < 2 || fields[0].empty() || !FromText(fields[1], level) ||
        std::ranges::count(categoryUnlockLevels, fields[0], &UnlockLevel::subCategory) > 0) {
      Log::Error("Skipped in the unlock levels of ", locale, ": ", line);
      continue;
    }
    categoryUnlockLevels.push_back({fields[0], level});
  }
}

const QZREcon::UnlockLevels& QZREcon::DefaultCategoryUnlockLevels() {
  // Not sorted by level: the levels start again from low values partway through, as after Wine at
  // 145. Search by name, or sort a copy, rather than stopping at the first level that is too high.
  static const UnlockLevels levels = {{"Animals", 0},
                                      {"Food", 0},
                                      {"Brands", 2},
                                      {"Birds", 5},
                                      {"World Geography", 12},
                                      {"Capital Cities", 19},
                                      {"Biology", 26},
                                      {"Travel", 33},
                                      {"Pets", 40},
                                      {"Landmarks", 47},
                                      {"World History", 54},
                                      {"Literature", 61},
                                      {"Poetry", 68},
                                      {"Technology", 75},
                                      {"Mythology", 82},
                                      {"Science", 89},
                                      {"Art", 96},
                                      {"Oceans", 103},
                                      {"Chemistry", 110},
                                      {"U.S. History", 117},
                                      {"Earth", 125},
                                      {"U.S. Geography", 131},
                                      {"Wine", 145},
                                      {"Basketball", 14},
                                      {"Baseball", 11},
                                      {"Football", 3},
                                      {"Auto Racing", 9},
                                      {"Hockey", 18},
                                      {"Golf", 27},
                                      {"Tennis", 36},
                                      {"Olympics", 42},
                                      {"Soccer", 45},
                                      {"Boxing", 65},
                                      {"Cricket", 74},
                                      {"College Sports", 83},
                                      {"Animated Movies", 0},
                                      {"Pop Culture", 0},
                                      {"Disney", 1},
                                      {"Celebrities", 7},
                                      {"Pop Music", 16},
                                      {"Movies 90s", 25},
                                      {"TV 10s", 34},
                                      {"Music 10s", 43},
                                      {"Movies 10s", 52},
                                      {"Reality TV", 62},
                                      {"Plays & Musicals", 70},
                                      {"Country Music", 79},
                                      {"TV 90s", 88},
                                      {"Sitcoms", 97},
                                      {"Awards", 106},
                                      {"Rock Music", 115},
                                      {"Video Games", 124},
                                      {"Music R&B", 133},
                                      {"Music 00s", 142},
                                      {"Music 90s", 151},
                                      {"Movies 00s", 160},
                                      {"Hip Hop", 169},
                                      {"Action Movies", 178},
                                      {"TV 00s", 187},
                                      {"Foreign Films", 196}};
  return levels;
}
