/*
 * Keeps the player's expert records in step with the static expert data: it loads both, deals
 * cards, turns cards and coins into levels, and rolls the outcome when an expert is asked. The
 * static data must be loaded first, because records are set up and judged against it by name.
 * Cards flow from a draw into a record's count, that count decides readiness, and an upgrade
 * spends it. Most operations find their record through one lookup, change it in place and then
 * write the whole set back to the key store.
 */
#include "games/trivia/experts/QZRExpertsController.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/due/Price.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/econ/QZREcon.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

using enum GiftRewardSource;

DESCRIBE(QZRExpertsController, Component) {}
static const GameManager<QZRExpertsController> expertsManager(kTrivia, "QZRExpertsController", 55);

// The cards are those since the last star.
static auto Raised(const Json& record) {
  // Tuples compare from left to right, so the unlocked flag outweighs the level and the level
  // outweighs the cards. With equal flags, level 3 with 1 card beats level 2 with 40.
  QZRExpertProgressData expert;
  expert.Deserialize(record.Text());
  return std::tuple(expert.unlocked, expert.level(), expert.cardsOwned);
}
// Merges expert by expert rather than choosing one whole save: a name found on one side is kept,
// and one found on both takes the record that got further. On a tie the player's own record stays.
static Json EachOfBoth(const Json& own, const Json& other) {
  Json all = own;
  for (const auto& [name, record] : other.Members())
    if (!own.Has(name) || Raised(own[name]) < Raised(record)) all.Set(name, record);
  return all;
}
static const JoinedSetting joinedExperts(QZRExpertsController::expertsDataKey, EachOfBoth);

// The key passes through int and back, so the same roll serves rarities and advice outcomes.
template <class Key>
static Key Roll(const std::map<Key, int>& weights) {
  RandomSet set;
  for (const auto& [key, weight] : weights) set.add(int(key), static_cast<float>(weight));
  return static_cast<Key>(set.roll());
}

// ---- the records ----

void QZRExpertsController::Init() {
  // The exchange sets the flag and returns its old value, so a second call leaves the loaded
  // records alone.
  if (std::exchange(initd, true)) return;
  // The order matters: the map points at experts held by the econ, and LoadData needs both the map
  // and the list of default experts.
  myEcon.Load();
  for (const QZRExpert& expert : myEcon.all()) expertBaseData[expert.expertName] = &expert;
  LoadData();
}

void QZRExpertsController::LoadData() {
  myExperts.clear();
  // The raw text is held on to, so that it can be put aside unchanged if it, or a record in it,
  // proves unusable.
  const std::string text = CKeystash::GetString(expertsDataKey);
  const Json stored = Json::Parse(text).value_or(Json());
  // This copy has to come before the defaults further down are saved over the same key.
  if (!text.empty() && !stored.IsObject()) CKeystash::SetString(unreadableDataKey, text);
  for (const auto& [name, record] : stored.Members()) {
    QZRExpertProgressData& progress = myExperts.emplace_back(name, QZRExpertProgressData()).second;
    progress.Deserialize(record.Text());
    // Without stars it could neither advise nor grow, ever: it begins again.
    if (!progress.proficiencies.empty() || !expertBaseData.contains(name)) continue;
    CKeystash::SetString(unreadableDataKey, text);
    progress.SetupNewExpert(*expertBaseData[name], true);
  }
  // No records at all means a new player or an unusable save. The defaults are added without
  // saving each one, then written together.
  if (!myExperts.empty()) return;
  for (const std::string& name : myEcon.getDefaultUnlocked())
    AddNewExpertProgress(name, false, true);
  SaveData();
}

void QZRExpertsController::SaveData() const {
  Json all = Json::EmptyObject();
  for (const auto& [name, progress] : myExperts) all.Set(name, progress.Serialize());
  CKeystash::SetJson(expertsDataKey, all);
}

const QZRExpert* QZRExpertsController::getExpertBaseData(std::string_view name) const {
  if (const auto found = expertBaseData.find(name); found != expertBaseData.end())
    return found->second;
  Log::Warning("unable to find expert ", name);
  return nullptr;
}

// The pointer stays good while records are appended, because a deque does not move its elements
// then. LoadData clears the deque, so no pointer may be kept across it.
QZRExpertProgressData* QZRExpertsController::ProgressOf(std::string_view name) {
  const auto found = std::ranges::find(myExperts, name, &Records::value_type::first);
  if (found == myExperts.end()) return nullptr;
  // A lookup can therefore write to the store: when the kept time of the last help had to be
  // mended, the mended value is saved right away.
  if (TrueTime::MendKept(found->second.lastHelpUsed)) SaveData();
  return &found->second;
}

// Refuses a name that already has a record, which keeps names unique, and one without static data.
// With `save` false the caller must call SaveData itself, which lets it add several and write
// once.
void QZRExpertsController::AddNewExpertProgress(std::string_view name, bool save, bool autoUnlock) {
  if (ProgressOf(name)) return Log::Error("trying to unlock an expert that's already unlocked");
  const QZRExpert* const expert = getExpertBaseData(name);
  if (!expert) return Log::Error("no expert data found for ", name);
  myExperts.emplace_back(name, QZRExpertProgressData()).second.SetupNewExpert(*expert, autoUnlock);
  if (save) SaveData();
}

void QZRExpertsController::AddNewExpertCard(std::string_view name) {
  if (!ProgressOf(name)) AddNewExpertProgress(name, true, true);
  if (QZRExpertProgressData* const progress = ProgressOf(name)) progress->cardsOwned = 0;
  SaveData();
}

// ---- cards ----

static std::string_view TrackedAs(GiftRewardSource source) {
  switch (source) {
    case DailyBonusRegular:
      return "Daily Bonus";
    case DailyBonusPickAnother:
      return "Daily Bonus Rewarded Video";
    case ChapterReward:
      return "Chapter Rewards";
    case Tournaments:
      return "Tournament Reward";
    case ChapterReward_RewardedVideo:
      return "Chapter Rewards Rewarded Video";
    default:
      return "Default";
  }
}

QZRExpertsController::Experts QZRExpertsController::DetermineExpertCards(
    GiftRewardSource source, bool& expertNowReadyToUpgrade, int cardsToPull) {
  expertNowReadyToUpgrade = false;
  const bool daily = source == DailyBonusRegular || source == DailyBonusPickAnother;
  // Each entry of the table is its own roll, so the count lies between zero and the number of
  // entries. Entries of 100 and 25 give one card for certain and a second one in a quarter of the
  // deals. A count passed in by the caller skips these rolls.
  if (cardsToPull == 0)
    for (const auto& [card, percent] :
         daily ? myEcon.getDBProbabilities() : myEcon.getCRProbabilities())
      cardsToPull += Random().Below(100) < percent;

  Experts dealt;
  for (int i = 0; i < cardsToPull; ++i) {
    dealt.push_back(DrawExpert());
    // `|=` runs AddCard for each card, whereas `||` would stop adding cards once one expert had
    // become ready.
    expertNowReadyToUpgrade |= AddCard(*dealt.back());
  }
  // AddCard does not save, so this one write covers the whole deal.
  SaveData();
  App::Player()->TrackNonCoinReward(TrackedAs(source), {}, "Card", ToText(dealt.size()));
  return dealt;
}

// Draws the rarity first and an expert within it second, so a rarity's chance is shared by its
// experts. A weight of 60 out of 100 over three experts comes to about 20 for each.
const QZRExpert* QZRExpertsController::DrawExpert() const {
  const QZRExpertRarites rarity = Roll(myEcon.getCardRarityProbabilities());
  Experts candidates;
  for (const QZRExpert& expert : myEcon.all())
    if (expert.rarity == rarity) candidates.push_back(&expert);
  // The knobs may give no rarity a chance.
  return candidates.empty() ? &Random().Pick(myEcon.all()) : Random().Pick(candidates);
}

bool QZRExpertsController::AddCard(const QZRExpert& exp) {
  QZRExpertProgressData* const progress = ProgressOf(exp);
  // The first card of an expert goes into opening its record and is not counted in cardsOwned.
  if (!progress) {
    AddNewExpertProgress(exp.expertName, false, true);
    return false;
  }
  // Readiness is compared before and after, so just the card that crosses the line is reported.
  // With 10 needed, going from 9 to 10 returns true and from 10 to 11 false.
  const bool wasReady = IsReadyToUpgrade(exp);
  ++progress->cardsOwned;
  return !wasReady && IsReadyToUpgrade(exp);
}

// ---- levels ----

bool QZRExpertsController::IsReadyToUpgrade(const QZRExpert& exp) {
  const QZRExpertProgressData* const progress = ProgressOf(exp);
  if (!progress || !progress->CanGrow()) return false;
  // There may be no requirement for the expert's current state, and then it is not ready however
  // many cards it has. Coins play no part here; UpgradeExpert charges them.
  const ExpertLevelReq* const req = myEcon.getReqFromExpert(exp, progress);
  return req && progress->cardsOwned >= req->cardsNeeded;
}

// Records whose expert has left the static data are passed over. The map is searched directly
// because getExpertBaseData would log a warning for each of them on every call.
QZRExpertsController::Experts QZRExpertsController::GetAllExpertsReadyToUpgrade() {
  Experts ready;
  for (const auto& [name, progress] : myExperts)
    if (const auto known = expertBaseData.find(name);
        known != expertBaseData.end() && IsReadyToUpgrade(*known->second))
      ready.push_back(known->second);
  return ready;
}

// All checks come before the charge, so a refusal costs neither coins nor cards.
bool QZRExpertsController::UpgradeExpert(std::string_view name) {
  const QZRExpert* const expert = getExpertBaseData(name);
  QZRExpertProgressData* const progress = ProgressOf(name);
  if (!expert || !progress) {
    Log::Error("can't ugprade if we don't have data");
    return false;
  }
  if (!myEcon.cardEconOf(expert->rarity)) {
    Log::Error("issue finding rarity econ for ", name, " rarity : ", expert->rarity);
    return false;
  }
  // Readiness also proves that a requirement exists, which is what allows the next line to
  // dereference it unchecked.
  if (!IsReadyToUpgrade(*expert)) return false;
  const ExpertLevelReq& req = *myEcon.getReqFromExpert(*expert, progress);
  // The key names the expert and the level being bought, so each step has its own: going from
  // level 2 to 3 ends in 3.
  const Price price{.amount = req.coinsNeeded,
                    .source = "ExpertUpgrade",
                    .once = Concat("expert ", name, " ", progress->level() + 1)};
  if (!price.Charge()) return false;

  // Surplus cards carry over: 12 owned with 10 needed leaves 2.
  progress->cardsOwned -= req.cardsNeeded;
  // Tracked after the cards are taken but before the level rises. Hence the previous balance is
  // rebuilt by adding the cost back, 2 + 10 = 12, and the level is given as one more than the
  // present one.
  App::Tracker()->track(Events::CARDS_SPENT,
                        Json()
                            .Set("Cards Spent", req.cardsNeeded)
                            .Set("Current Card Balance", progress->cardsOwned)
                            .Set("Previous Card Balance", progress->cardsOwned + req.cardsNeeded)
                            .Set("Expert", name)
                            .Set("Expert Level", progress->level() + 1)
                            .Set("Expert Unlocked", !progress->unlocked)
                            .Set("Expert Upgraded", progress->unlocked));
  progress->UpgradeExpert();
  // The experts and the player's state are stored separately, so both are saved once the cards and
  // coins are spent.
  SaveData();
  App::Player()->SaveState();
  return true;
}

// ---- advice ----

bool QZRExpertsController::AskExpert(const QZRExpert& exp, std::string_view subCat,
                                     QZRExpertOutcomes& outcome) {
  const auto fail = [](const auto&... why) {
    Log::Error(why...);
    return false;
  };
  // Set before the checks, so the caller's variable holds a defined outcome even when false is
  // returned.
  outcome = QZRExpertOutcomes::Remove1;
  QZRExpertProgressData* const progress = ProgressOf(exp);
  if (!progress) return fail("failing to get expert progress data, this should never happen");
  const QZRCategoryProficiencies* const prof = progress->proficiencies.In(subCat);
  if (!prof) return fail("broken proficiency data for ", exp.expertName);
  const QZRExpertEcon::Outcomes* const weights = myEcon.getOutcomesByLevel(prof->currentPotential);
  if (!weights) return fail("no econ defined for prof level of ", prof->currentPotential);

  // At the level where this powerup is introduced the roll is skipped and the answer is certain.
  const bool tutorial =
      App::Player()->level() == QZREcon::Get().PowerupData.at(QZRPowerupType::ASK_EXPERT).ftuxLevel;
  outcome = tutorial ? QZRExpertOutcomes::GiveAnswer : Roll(*weights);
  // The time is stamped on success only; a failed request leaves the last use as it was.
  progress->lastHelpUsed = DateTimeCheat::UtcNow();
  SaveData();
  return true;
}

// Goes through the static data, so the result can include experts the player does not have yet.
QZRExpertsController::Experts QZRExpertsController::GetExpertsWithProf(
    std::string_view subcat) const {
  Experts knowing;
  for (const QZRExpert& expert : myEcon.all())
    if (expert.myProfs.In(subcat)) knowing.push_back(&expert);
  return knowing;
}

std::string QZRExpertsController::GetOverridenCategoryName(std::string_view baseName) {
  static constexpr std::pair<std::string_view, std::string_view> kRegional[] = {
      {"queen", "Rock Music"},
      {"u.k. brands", "Brands"},
      {"uk music", "Pop Music"},
      {"uk celebrities", "Celebrities"},
      {"premier league", "Soccer"},
      {"rugby", "Football"},
      {"aussie tv", "Sitcoms"},
      {"bollywood celebrities", "Celebrities"},
      {"telenovelas", "Sitcoms"},
      {"uk tv", "Sitcoms"},
      {"aussie celebrities", "Celebrities"},
      {"pop culture", "TV 10s"},
      {"indian tv", "Sitcoms"},
      {"musica latinoamericana", "Pop Music"},
      {"uk reality shows", "Reality TV"},
      {"Celebridades Latinoamericanos", "Celebrities"},
      {"futbol", "Soccer"},
      {"bollywood", "Animated Movies"}};
  // Translated names become English first, since the table is matched on English names. The match
  // is on the whole name, ignoring case: "uk music" becomes "Pop Music", and "bollywood" does not
  // catch "bollywood celebrities". A name not in the table comes back in English.
  const std::string english = QZRUtils::Instance()->GetEnglishIconNameForCategory(baseName);
  for (const auto& [regional, known] : kRegional)
    if (EqualsIgnoreCase(regional, english)) return std::string(known);
  return english;
}
