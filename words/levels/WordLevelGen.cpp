/*
 * Makes word levels from a base word whose letters form the wheel. The words lie in tiers that
 * open as the player's level rises; LoadTiers starts reading them and AwaitWords moves them into
 * `tiers_` when they are needed. BuildDynamicLevel draws base words from a stored pool, has Build
 * make a level of each and keeps the one with the most answers. BuildLevelContainingWordOfLength
 * searches the tiers themselves, and GetDefinedLevel builds from the fixed list. Whoever reads
 * `tiers_` must call AwaitWords first, and what is drawn from the pool lasts only through
 * SavePool.
 */
#include "words/levels/WordLevelGen.h"

#include "app/App.h"
#include "app/LevelGenerator.h"
#include "app/ZareRir.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/KnobsModel.h"
#include "common/RandomSet.h"
#include "common/resources/WGResources.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/Lists.h"
#include "words/levels/ReadAhead.h"
#include "words/levels/Vocabulary.h"
#include "words/levels/WordLevelEcon.h"
#include "words/levels/curve/PlayerVars.h"
#include "words/levels/curve/Wave.h"

#include <algorithm>
#include <tuple>
#include <unordered_set>

// `initialized` asks whether there is an instance rather than for the instance, which would bring
// it up.
static const LevelGenerator::Entry wordLevelGenRegistered(
    kWordGames, {
                    .version = WordLevelGen::LEVEL_GEN_VERSION,
                    .bringUp = [] { WordLevelGen::Instance(); },
                    .initialized = [] { return WordLevelGen::InstanceExists(); },
                });

// The position is the number of the tier, here as in `kUnlockLevels` and `tiers_`, so the three
// must keep the same order.
static constexpr const char* kTierFolders[] = {"RWDBase", "RWDExp1", "RWDExp2", "RWDExp3",
                                               "RWDExp4"};
// The player level from which each tier is open: at level 150 just tier 0, at 151 tier 1 as well.
// The last one opens only if a knob gives it a level.
static constexpr std::array kUnlockLevels = {0, 151, 1001, 6001, WordLevelGen::NEVER_UNLOCK};
// Tries in a row that brought no better level.
static constexpr int kMostMisses = 50;

// ---- data ----

void WordLevelGen::OnCreated() {
  object()->Survive();
  ReInitialize();
}

// The predefined words must be there before the pool, since LoadPool leaves out those with the
// same wheel. The listeners are told last, when the pool can be used; the tiers may still be on
// their way.
void WordLevelGen::ReInitialize() {
  ReadFromKnobs();
  LoadTiers();
  LoadDefinedWords();
  LoadPool();
  ZareRir::CurrentlyLoadedLevelGenVersion = LEVEL_GEN_VERSION;
  OnWordLevelGenInit();
}

void WordLevelGen::ReadFromKnobs() {
  const Json knobs = KnobsModel::getWordGameplayKnobs()["rwd"];
  // Starts from the defaults each time, so a knob that has gone away leaves nothing behind. Tier 0
  // has no knob and stays open from level 0; a negative level closes a tier for good.
  unlockLevels_ = kUnlockLevels;
  for (int tier = 1; tier < kTiers; ++tier) {
    int& level = unlockLevels_[tier];
    level = knobs[Concat("e", tier, "_lu")].Int(level);
    if (level < 0) level = NEVER_UNLOCK;
  }
}

// A game may have word lists for each group of players; one it does not know plays with those of
// group A.
static std::string ListsFolder() {
  const std::string folder = WGResources::gameResourcesPath();
  for (const std::string_view group : {std::string_view(App::Player()->playerBucket), {"A"}}) {
    const std::string own = Concat(folder, "WordGroups/", group, "/");
    // The base tier decides whether a group has lists of its own. Without any group folder the
    // lists lie directly in the folder of the game.
    if (!Resources::List(own + kTierFolders[0], ".json").empty()) return own;
  }
  return folder;
}

// The words of one length, from a file for each tier; an empty path stands for none.
static std::vector<std::vector<std::string>> ReadTiers(int length,
                                                       const std::vector<std::string>& files) {
  // The first tier that has a word keeps it, so a word in tiers 0 and 2 is dropped from tier 2.
  std::vector<std::vector<std::string>> tiers;
  std::unordered_set<std::string> known;
  for (const std::string& file : files) {
    WordsByLength read;
    if (!file.empty()) AddWordList(read, length, Files::Read(file).value_or(""));
    // A word in two tiers would be the same answer twice.
    std::erase_if(read[length],
                  [&](const std::string& word) { return !known.insert(word).second; });
    // A tier without a file is added as an empty list, because AwaitWords takes the lists by their
    // position.
    tiers.push_back(std::move(read[length]));
  }
  return tiers;
}

// Whoever starts the game anew in the same program finds them read.
static std::map<std::vector<std::string>, std::shared_future<std::vector<std::vector<std::string>>>>
    readTiers;
// Waits for readings still under way but leaves the map filled, so the same files need no second
// reading.
static const ResetWith awaitTiers([] {
  for (const auto& [files, tiers] : readTiers) tiers.wait();
});

// Returns before the words are read. The paths of all tiers of a length are the key, so a change
// of group reads other files, while starting anew with the same ones picks up the earlier result.
void WordLevelGen::LoadTiers() {
  const std::string folder = ListsFolder();
  tiers_ = {};
  for (int length = MIN_WORD_LENGTH; length <= MAX_WORD_LENGTH; ++length) {
    std::vector<std::string> files;
    for (const char* tier : kTierFolders)
      files.push_back(Resources::Locate(Concat(folder, tier, "/", length, ".json")));
    auto& tiers = readTiers[files];
    if (!tiers.valid()) tiers = ReadAhead(ReadTiers, length, files).share();
    coming_[length] = tiers;
  }
}

// Blocks until all words up to `longest` letters are in `tiers_`. The lengths wait in rising order
// and leave `coming_` once taken, so later calls for them cost nothing; longer ones can go on
// loading.
void WordLevelGen::AwaitWords(int longest) const {
  while (!coming_.empty() && coming_.begin()->first <= longest) {
    const auto next = coming_.extract(coming_.begin());
    // A copy, because the shared result stays in `readTiers` for the next start. The copy can then
    // be emptied into the tiers.
    std::vector<Words> read = next.mapped().get();
    for (int tier = 0; tier < kTiers; ++tier) tiers_[tier][next.key()] = std::move(read[tier]);
  }
}

// Compares wheels, not words, so a different word on the wheel of a predefined one counts as well.
bool WordLevelGen::IsDefined(std::string_view word) const {
  return definedWheels_.contains(WheelOf(word));
}

void WordLevelGen::LoadDefinedWords() {
  definedWords_.clear();
  definedWheels_.clear();
  const std::string path =
      Concat(WGResources::gameResourcesPath(), "Levels/android/en/Defined_Levels");
  if (const auto text = Resources::Text(path))
    for (const Json& word : Json::Parse(*text).value_or(Json()))
      definedWords_.push_back(word.Text());
  for (const std::string& word : definedWords_) definedWheels_.insert(WheelOf(word));
  // One empty place for each word: levels built from an earlier list are let go, and
  // GetDefinedLevel fills the places on demand.
  definedLevels_.assign(definedWords_.size(), nullptr);
}

// Counts every tier, open to the player or not, and may wait for the lists.
int WordLevelGen::GetPossibleWordsCount(int numLetters) const {
  AwaitWords(numLetters);
  size_t count = 0;
  for (const WordsByLength& tier : tiers_)
    if (const auto words = tier.find(numLetters); words != tier.end())
      count += words->second.size();
  return static_cast<int>(count);
}

int WordLevelGen::GetAllPossibleWordsCount() const {
  int count = 0;
  for (int length = MIN_WORD_LENGTH; length <= MAX_WORD_LENGTH; ++length)
    count += GetPossibleWordsCount(length);
  return count;
}

// ---- the pool ----

bool WordLevelGen::IsOpen(int tier) const {
  return App::Player()->level() >= unlockLevels_[tier];
}

// Stored as a list for each length from 0 on.
void WordLevelGen::LoadPool() {
  // The place in the stored list is the length of its words. Words whose wheel has become a
  // predefined level since the pool was stored are dropped here.
  pool_.clear();
  unlocksAdded_.clear();
  const Json stored = CKeystash::GetJson(CRD_PREFKEY);
  for (int length = MIN_WORD_LENGTH; length <= MAX_WORD_LENGTH; ++length)
    for (const Json& word : stored[static_cast<size_t>(length)])
      if (!IsDefined(word.Text())) pool_[length].push_back(word.Text());
  for (const Json& tier : CKeystash::GetJson(UNLOCKS_ADDED_PREFKEY))
    unlocksAdded_.push_back(tier.Int());
}

void WordLevelGen::SavePool() const {
  Json lists = Json::EmptyArray();
  // Lengths without a pool are written as empty lists; left out, they would shift the longer ones
  // to the wrong place.
  for (int length = 0; length <= MAX_WORD_LENGTH; ++length) {
    Json words = Json::EmptyArray();
    if (const auto found = pool_.find(length); found != pool_.end())
      for (const std::string& word : found->second) words.Add(word);
    lists.Add(words);
  }
  CKeystash::SetJson(CRD_PREFKEY, lists);
  CKeystash::SetJson(UNLOCKS_ADDED_PREFKEY, JsonList(unlocksAdded_));
}

// Pours each tier into the pool once, when it opens. `unlocksAdded_` is stored with the pool:
// without it, the words already drawn would return at every start. The walk ends at the first
// closed tier, so an open tier behind a closed one has to wait.
void WordLevelGen::AddNewUnlocks() {
  for (int tier = 0; tier < kTiers && IsOpen(tier); ++tier) {
    if (std::count(unlocksAdded_.begin(), unlocksAdded_.end(), tier)) continue;
    AwaitWords(MAX_WORD_LENGTH);
    for (const auto& [length, words] : tiers_[tier]) AddToPool(tier, length);
    unlocksAdded_.push_back(tier);
  }
}

// Does not look for words already in the pool. Callers see to that, by adding a tier just once or
// by filling an empty list.
void WordLevelGen::AddToPool(int tier, int length) {
  std::ranges::copy_if(tiers_[tier][length], std::back_inserter(pool_[length]),
                       [this](const std::string& word) { return !IsDefined(word); });
}

// The pool of a length, filled anew when it has run dry.
WordLevelGen::Words& WordLevelGen::PoolOf(int length) {
  AwaitWords(length);
  Words& words = pool_[length];
  if (!words.empty()) return words;
  // Needed for DrawBaseWord to come to an end: it passes over played words, and if all of this
  // length had been played it would refill and reject them without end.
  PlayerVars::Get().ForgetPlayedOfLength(static_cast<size_t>(length));
  for (int tier = 0; tier < kTiers && IsOpen(tier); ++tier) AddToPool(tier, length);
  if (words.empty())  // the predefined levels have them all
    for (int tier = 0; tier < kTiers && IsOpen(tier); ++tier) Append(words, tiers_[tier][length]);
  return words;
}

// Goes outwards from the wanted length, the shorter one first: for 5 it tries 5, 4, 6, 3 and so
// on. Asking PoolOf refills a dry length on the way. 0 means that no length has words.
int WordLevelGen::NearestWithWords(int length) {
  const int wanted = std::clamp(length, MIN_WORD_LENGTH, MAX_WORD_LENGTH);
  for (int distance = 0; distance <= MAX_WORD_LENGTH - MIN_WORD_LENGTH; ++distance)
    for (const int near : {wanted - distance, wanted + distance})
      if (near >= MIN_WORD_LENGTH && near <= MAX_WORD_LENGTH && !PoolOf(near).empty()) return near;
  return 0;
}

// On test devices the next base word can be set by hand.
static std::string WordSetByHand() {
  if (!CompanyDevices::CompanyDevice()) return "";
  return ToUpper(LXZDataParser::QAHACK_SetDesiredLevelGenWord);
}

// The tiers that open by themselves hold no other words, but the server can open the last one, and
// a stored pool may stem from older lists.
static bool MakesWheel(std::string_view word) {
  return !Vocabulary::Of("en").IsAnagramOfSlur(word);
}

// Needs a length for which PoolOf has words, as NearestWithWords finds it. A word set by hand is
// taken without the tests that a drawn one must pass.
std::string WordLevelGen::DrawBaseWord(int length) {
  std::string word = WordSetByHand();
  if (!word.empty()) {
    std::erase(PoolOf(length), word);
    return word;
  }
  // Some came up otherwise: on other devices, or in an event.
  do {
    // Asked for anew in each round, as the last draw may have emptied the list. The word is taken
    // out before it is tested, so a rejected one does not come up again until the pool is
    // refilled.
    Words& words = PoolOf(length);
    word = Random().Pick(words);
    std::erase(words, word);
  } while (!MakesWheel(word) || PlayerVars::Get().HasPlayed(word));
  return word;
}

// ---- levels ----

// Adds answers until there are `most`. Words of three letters are the first to be left out. They
// become extra words.
static void Fill(std::vector<std::string>& answers, const std::vector<std::string>& others,
                 size_t most, std::vector<std::string>& extras) {
  // `left` counts the words from this one on. With one answer, a limit of 4 and words of 3, 4, 4
  // and 3 letters, the first short one finds 1 + 4 > 4 and becomes an extra word. From then on 1 +
  // 3 fits, so the other three all become answers, the last short one included.
  size_t left = others.size();
  for (const std::string& word : others) {
    const bool allFit = answers.size() + left-- <= most;
    const bool longer = word.size() > WordLevelGen::MIN_WORD_LENGTH;
    (allFit || (longer && answers.size() < most) ? answers : extras).push_back(word);
  }
}

// A challenging level asks for all rare words; if they are few, for the longest common ones, too.
// Puts them in this order and tells how many that are.
static size_t PutRareFirst(std::vector<std::string>& words,
                           const std::vector<std::string>& common) {
  const auto isShort = [](const std::string& word) {
    return word.size() <= WordLevelGen::MIN_WORD_LENGTH;
  };
  const auto rank = [&](const std::string& word) {
    return std::tuple(isShort(word), Holds(common, word), -std::ssize(word));
  };
  // Short words go last, rare ones come before common ones, and longer before shorter. The sort is
  // stable, so words of equal rank keep the random order they came in.
  std::ranges::stable_sort(words, {}, rank);
  const auto longer = std::ranges::find_if(words, isShort) - words.begin();
  const auto rare = std::ranges::count_if(
      words, [&](const std::string& word) { return !isShort(word) && !Holds(common, word); });
  constexpr std::ptrdiff_t kFewest = WordLevelGen::LEVEL_WORD_MINIMUM - 1;  // beside the base word
  // Starts from kFewWords - 1, raises it to the number of rare words and caps it at the number of
  // longer words, or at kFewest if that is more. If kFewWords - 1 were 7, then among 14 longer
  // words 10 rare ones would give 10 and 2 rare ones 7. Rare words are longer words too, so the
  // lower bound cannot pass the upper one. The result is a limit and may exceed the number of
  // words there are.
  return static_cast<size_t>(
      std::clamp<std::ptrdiff_t>(kFewWords - 1, rare, std::max(longer, kFewest)));
}

WordLevelGen::NewLevel WordLevelGen::BuildLevelBasedOnWord(std::string_view word, int maxWordCount,
                                                           std::string_view keepWord) {
  return Build(word, maxWordCount, keepWord, DifficultySettingManager::WantsChallengingLevels());
}

// Sorts all words of the wheel into answers and extra words. Open tiers supply the candidates for
// answers, closed ones go straight to the extras, and what exceeds the limit follows them there.
WordLevelGen::NewLevel WordLevelGen::Build(std::string_view word, int maxWordCount,
                                           std::string_view keepWord, bool challenging) {
  const std::string base(word);
  const int length = static_cast<int>(base.size());
  const LetterSupply wheel(word);
  AwaitWords(length);

  // The base word and the word to keep are in before Fill starts, so no limit can push them out.
  Words answers = {base};
  if (!keepWord.empty() && keepWord != word) answers.emplace_back(keepWord);
  Words others, extras, newest;
  std::array<Words, kTiers> found;
  for (int tier = 0; tier < kTiers; ++tier) {
    // `words` refers to the entry in `found`, so the removals and the shuffle below show there
    // too, and `found[0]` later serves as the list of common words.
    Words& words = found[tier] = wheel.Find(tiers_[tier], MIN_WORD_LENGTH, length);
    // A challenging level also draws on tiers the player has not reached, except those that are
    // never unlocked.
    const bool open = IsOpen(tier) || (challenging && unlockLevels_[tier] < NEVER_UNLOCK);
    // Copied before the base word is taken out, as that may be the new word itself. After the loop
    // it holds the words of the highest open tier.
    if (open) newest = words;
    std::erase_if(words, [&](const std::string& w) { return w == word || w == keepWord; });
    Random().Shuffle(words);
    Append(open ? others : extras, words);
  }
  // Mixes the tiers; in the order of the loop, Fill would use up the limit on the words of tier 0.
  Random().Shuffle(others);
  // The limit includes the base word and the kept one. A `maxWordCount` of 2 or less, such as -1,
  // stands for the general limit.
  size_t most = static_cast<size_t>(
      std::max(maxWordCount > 2 ? maxWordCount : WordLevelEcon::Get().remLevelWordMax, 1));
  // PutRareFirst counts just the words beside those already in, hence the sum. It also sorts
  // `others`, and Fill relies on that order to take the rare ones.
  if (challenging) most = std::min(most, answers.size() + PutRareFirst(others, found[0]));
  Fill(answers, others, most, extras);

  const auto level = std::make_shared<GameLevel>();
  level->word = Join(Letters(word), "|");
  level->answers = Join(answers, "|");
  level->extraWords = Join(extras, "|");
  level->actualWordCount = static_cast<int>(answers.size());
  level->SetLevelName(word);
  level->language = GameLevel::CurrentLanguage();
  level->isChallengingLevel = challenging;

  // The challenge is about a word that the player could not meet before.
  std::erase_if(newest, [&](const std::string& w) { return !Holds(answers, w); });
  // By now `newest` holds only words that the level asks for. If none is left, any answer will do.
  level->challengeWord = Random().Pick(newest.empty() ? answers : newest);
  if (CompanyDevices::CompanyDevice()) {
    level->rwdBase = found[0];
    level->rwdExp1 = found[1];
    level->rwdExp2 = found[2];
    level->rwdExp3 = found[3];
    level->rwdExp4 = found[4];
  }
  return level;
}

// Builds levels until one has `wordCount` answers or 50 in a row bring no gain, and returns the
// richest. None comes back only when no length has any words.
WordLevelGen::NewLevel WordLevelGen::BuildDynamicLevel(int wordLength, int wordCount,
                                                       int maxWordCount, bool dailyChallenge) {
  if (const std::string word = WordSetByHand(); !word.empty())
    wordLength = static_cast<int>(word.size());

  // Must precede the choice of the length, which looks at what the pool holds.
  AddNewUnlocks();
  int length = NearestWithWords(wordLength);
  if (length == 0) {
    Log::Error("No words to make a level from in ", ListsFolder());
    return nullptr;
  }
  // The player's choice is about ordinary levels.
  const bool challenging = !dailyChallenge && DifficultySettingManager::WantsChallengingLevels();
  NewLevel best;
  // Each gain starts the count of misses again. Every base word drawn here leaves the pool, also
  // those whose level is not chosen.
  for (int misses = 0; misses < kMostMisses && (!best || best->actualWordCount < wordCount);) {
    const NewLevel level = Build(DrawBaseWord(length), maxWordCount, {}, challenging);
    if (!best || level->actualWordCount > best->actualWordCount) {
      best = level;
      misses = 0;
    } else if (++misses == kMostMisses && dailyChallenge && length < MAX_WORD_LENGTH &&
               !PoolOf(length + 1).empty()) {
      // Only a daily challenge moves on to longer wheels, one letter at a time and with a fresh
      // count of misses. For other levels the search ends here.
      ++length;  // longer words have more answers
      misses = 0;
    }
  }

  // What was an answer beside the base word would make the same wheel once more.
  const size_t letters = best->baseWord().size();
  // Uses `pool_` directly, since PoolOf would refill a list that has just run dry and forget which
  // words were played.
  for (const std::string& answer : GameLevel::GetWords(best->answers))
    if (answer.size() == letters) std::erase(pool_[static_cast<int>(letters)], answer);
  // Saved once, after all draws and removals.
  SavePool();
  return best;
}

// The -1 leaves the upper limit to WordLevelEcon. Whether the level is really a challenging one
// follows from the player's setting, which BuildDynamicLevel asks for.
WordLevelGen::NewLevel WordLevelGen::BuildChallengingLevelForNormalProgression() {
  // A shorter wheel would be easier than the levels that the player has turned down.
  return BuildDynamicLevel(RandomSet::singleInRange(6, MAX_WORD_LENGTH), kFewWords, -1, false);
}

// Finds a larger word that can spell `word` and makes a level that asks for it. Wheels that are
// new to the player are tried first, then those of predefined levels, and played ones last. None
// if no open tier has a fitting word.
WordLevelGen::NewLevel WordLevelGen::BuildLevelContainingWordOfLength(std::string_view word,
                                                                      int desiredLength,
                                                                      int desiredAnswers,
                                                                      int lengthFlexibility) {
  // All lengths are brought in first, so that Build has nothing left to move into the tiers while
  // the loops below walk through them.
  AwaitWords(MAX_WORD_LENGTH);
  enum Acquaintance { None, MeetsLater, Met };
  const auto acquaintanceWith = [this](const std::string& wheel) {
    // A wheel that was played counts as Met even if it is predefined too, so each wheel has its
    // turn in just one of the three passes.
    return PlayerVars::Get().HasPlayed(wheel) ? Met : IsDefined(wheel) ? MeetsLater : None;
  };
  NewLevel best;
  for (const Acquaintance allowed : {None, MeetsLater, Met}) {
    for (int length = desiredLength; length <= desiredLength + lengthFlexibility; ++length) {
      // The wheel must have more letters than the word it is to contain.
      if (length <= static_cast<int>(word.size())) continue;
      for (int tier = 0; tier < kTiers && IsOpen(tier); ++tier) {
        for (const std::string& larger : tiers_[tier][length]) {
          if (!LetterSupply(larger).CanSpell(word) || !MakesWheel(larger)) continue;
          if (acquaintanceWith(larger) != allowed) continue;
          // Passing `word` as the one to keep makes it an answer even if the lists do not have it.
          const NewLevel level = BuildLevelBasedOnWord(larger, desiredAnswers, word);
          if (!best || level->actualWordCount > best->actualWordCount) best = level;
          if (best->actualWordCount >= desiredAnswers) return best;
        }
      }
    }
    // With 10 answers desired, 5 from unknown wheels are enough to stop, while 4 lead on to the
    // predefined ones. After those any level will do, so played wheels are a last resort.
    if (best && (allowed == MeetsLater || 2 * best->actualWordCount >= desiredAnswers)) break;
  }
  return best;
}

// The index counts from 0, the level number from 1: index 0 is named "1" and gets the word limit
// for level 1. A built level is kept and handed out again until the difficulty changes.
std::shared_ptr<const GameLevel> WordLevelGen::GetDefinedLevel(int index) {
  if (index < 0 || index >= DefinedLevelCount()) return nullptr;
  auto& level = definedLevels_[index];
  // The player may have chosen the other difficulty since.
  if (!level || level->isChallengingLevel != DifficultySettingManager::WantsChallengingLevels()) {
    const NewLevel made = BuildLevelBasedOnWord(definedWords_[index], MostWords(index + 1));
    // Replaces the name that Build took from the base word.
    made->SetLevelName(ToText(index + 1));
    level = made;
  }
  return level;
}
