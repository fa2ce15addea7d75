/*
 * Loads the words and letter frequencies of one language and draws, values and places letters from
 * them. FollowLanguage decides whether ParseAlphabetData has to run; the other methods read the
 * two tables it fills. Which collection is current comes from the player's record, so a loaded
 * table and a changed record have to be brought together with care. Drawing is weighted by chance,
 * but the places of a box are worked out from its letters alone, so that the screen and the saved
 * progress agree.
 */
#include "features/alphabet/AlphabetLetters.h"

#include "app/App.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using enum LetterRarity;

// A letter is of that class up to this frequency.
static constexpr float uncommonThreshold = 6, rareThreshold = 2.2f, superThreshold = 0.5f;

PlayerProperties& AlphabetLetters::record() {
  return *App::Player()->properties;
}

// ---- data ----

static bool IsSupported(std::string_view language) {
  return std::ranges::count(AlphabetLetters::supportLangs, language) > 0;
}

bool AlphabetLetters::LanguageSupported() {
  return IsSupported(MetaGame().GetCurrentLanguage());
}

// A box or progress in the record means the collection is begun and holds on to its stored
// language; if that one is not supported, English stands in. Otherwise the game's language is
// taken.
std::string AlphabetLetters::WantedLanguage() const {
  PlayerProperties& player = record();
  if (player.ab_currentCollectionBox.empty() && player.ab_currentCollectionProgress.empty())
    return MetaGame().GetCurrentLanguage();
  return IsSupported(player.ab_currentLanguage) ? player.ab_currentLanguage : "en";
}

void AlphabetLetters::FollowLanguage() {
  if (!LanguageSupported()) return;
  const std::string wanted = WantedLanguage();
  // The record is compared as well as the loaded data, because it can change underneath while the
  // tables stay.
  if (wanted != loadedLanguage_ || wanted != record().ab_currentLanguage) ParseAlphabetData();
}

// The game's own file, or else the one for all games.
static std::string ReadData(const std::string& file) {
  const std::string own = Concat("data/umbrella/", ZareRir::GamePathName(), "/", file);
  return Resources::Text(Resources::Exists(own) ? own : "features/alphabet/" + file).value_or("");
}

// Replaces both tables. A file that cannot be read leaves its table empty, which hasDataLoaded
// reports.
void AlphabetLetters::ParseAlphabetData() {
  if (!LanguageSupported())
    return Log::Error("ParseAlphabetData for unsupported lang: ", MetaGame().GetCurrentLanguage());
  PlayerProperties& player = record();
  loadedLanguage_ = WantedLanguage();
  // A tile still pending was drawn from the old language's letters.
  if (std::exchange(player.ab_currentLanguage, loadedLanguage_) != loadedLanguage_)
    ClearPendingTile();
  Log::Warning("Alphabet -- getting collection data for: ", loadedLanguage_);

  AlphabetCollections.clear();
  const Json collections =
      Json::Parse(ReadData("alphabet_collection_" + loadedLanguage_)).value_or(Json());
  // Member names are the collection numbers: "0" with "cat" gives collection 0 the word CAT. Names
  // that are not numbers are skipped.
  for (const auto& [name, words] : collections.Members())
    if (int index; FromText(name, index))
      for (const Json& word : words) AlphabetCollections[index].push_back(ToUpper(word.Text()));

  AlphabetLetterData.clear();
  for (const std::string& line : Split(ReadData("alphabet_rarity_" + loadedLanguage_), "\n")) {
    const Texts fields = Split(line, "\t");
    // Lines without exactly two fields, such as blank ones, or without a number in the second are
    // passed over. Letters are put in upper case to match the words.
    if (float frequency; fields.size() == 2 && FromText(fields[1], frequency))
      AlphabetLetterData.emplace_back(ToUpper(fields[0]), frequency);
  }

  // Index 12 with 10 collections becomes 2. The test of count also keeps the remainder from
  // dividing by zero.
  if (const int count = std::ssize(AlphabetCollections);
      count && player.ab_currentCollectionIndex >= count) {
    player.ab_currentCollectionIndex %= count;
    Log::Warning("Alphabet -- too few Collections, setting index to: ",
                 player.ab_currentCollectionIndex);
  }
}

// The result refers to the record or to the loaded table, so take a copy before changing either.
const AlphabetLetters::Texts& AlphabetLetters::GetCurrentCollection() const {
  const Texts& words = record().ab_currentCollectionWords;
  const bool isBegun = !record().ab_currentCollectionProgress.empty();
  return isBegun && !words.empty() ? words : ListedCollection();
}

const AlphabetLetters::Texts& AlphabetLetters::ListedCollection() const {
  static const Texts none;
  if (AlphabetCollections.empty()) return none;
  // The server may have put any number there since the data was read.
  const int index =
      std::max(record().ab_currentCollectionIndex, 0) % std::ssize(AlphabetCollections);
  // Looked up rather than indexed, since the file's numbers may have gaps; a gap gives no words.
  const auto found = AlphabetCollections.find(index);
  return found == AlphabetCollections.end() ? none : found->second;
}

// Wraps at the end: of 10 collections, 9 is followed by 0. A negative index counts as 0 and goes
// on to 1.
void AlphabetLetters::GoToNextCollection() {
  int& index = record().ab_currentCollectionIndex;
  if (const int count = std::ssize(AlphabetCollections))
    index = (std::max(index, 0) % count + 1) % count;
}

// A frequency right on a threshold belongs to the rarer class: 6 is UNCOMMON and 0.5 is SUPER,
// while 6.5 is COMMON.
LetterRarity AlphabetLetters::GetRarity(float frequency) {
  if (frequency > uncommonThreshold) return COMMON;
  if (frequency > rareThreshold) return UNCOMMON;
  return frequency > superThreshold ? RARE : SUPER;
}

// An unknown letter is logged and treated as COMMON, so a double of it still pays 1 coin.
LetterRarity AlphabetLetters::GetRarity(std::string_view letter) const {
  for (const auto& [known, frequency] : AlphabetLetterData)
    if (known == letter) return GetRarity(frequency);
  Log::Error("AplhabetLetterData doesn't contain: ", letter);
  return COMMON;
}

Decimal AlphabetLetters::GetRewardByRarity(Rarity rarity) {
  constexpr int commonReward = 1, uncommonReward = 3, rareReward = 5, superReward = 15;
  // In the order of the enum, whose value is the index; a value outside it pays 0.
  constexpr int kCoins[] = {commonReward, uncommonReward, rareReward, superReward};
  const auto index = static_cast<size_t>(rarity);
  return index < std::size(kCoins) ? kCoins[index] : 0;
}

Decimal AlphabetLetters::GetRewardForLetter(std::string_view letter) const {
  return GetRewardByRarity(GetRarity(letter));
}

// ---- letters ----

static std::vector<int> PlacesOf(const std::string& letter, const std::string& word) {
  // Places count letters from 0, and each match is kept: A in BANANA gives 1, 3 and 5.
  std::vector<int> places;
  const AlphabetLetters::Texts letters = Letters(word);
  for (int i = 0; i < std::ssize(letters); ++i)
    if (letters[i] == letter) places.push_back(i);
  return places;
}

bool AlphabetLetters::InCollection(const std::string& letter) const {
  return std::ranges::any_of(GetCurrentCollection(), [&](const std::string& word) {
    return !PlacesOf(letter, word).empty();
  });
}

std::string AlphabetLetters::PickNextCollectionLetter() const {
  RandomSet weighted;
  Texts letters;
  for (const auto& [letter, frequency] : AlphabetLetterData) {
    if (!InCollection(letter)) continue;
    // Weights are whole hundredths of a percent, so 0.07 weighs 7 and 12.5 weighs 1250. The id is
    // the letter's place in the list, which is why it is added before the letter is.
    weighted.add(std::ssize(letters), std::nearbyint(frequency * 100));
    letters.push_back(letter);
  }
  if (!letters.empty()) return letters[weighted.roll()];
  Log::Warning("No matching letters...");
  return "";
}

// With no letter of that class in the words, each draw falls back to PickNextCollectionLetter.
// Empty draws are removed, so the result can be shorter than count.
AlphabetLetters::Texts AlphabetLetters::RollLettersForRarity(Rarity rarity, int count) const {
  Texts candidates, rolled;
  for (const auto& [letter, frequency] : AlphabetLetterData)
    if (GetRarity(frequency) == rarity && InCollection(letter)) candidates.push_back(letter);
  for (int i = 0; i < count; ++i)
    rolled.push_back(candidates.empty() ? PickNextCollectionLetter() : Random().Pick(candidates));
  std::erase(rolled, "");
  return rolled;
}

AlphabetLetters::Texts AlphabetLetters::SortedByRarity(Texts letters) const {
  // Stable, so letters of one class keep the order they had in the box.
  std::ranges::stable_sort(letters, {}, [this](const std::string& l) { return GetRarity(l); });
  std::vector<int> order(letters.size());
  std::iota(order.begin(), order.end(), 0);
  Texts row;
  // DecentOrder works on positions, which are turned back into letters here.
  for (const int place : Vocabulary::Of(loadedLanguage_).DecentOrder(letters, order))
    row.push_back(letters[place]);
  return row;
}

// Each letter goes to a random word that has it, then to a random place of it there. The popup
// asks for the places to animate them and SaveBox asks again to store them, so a change to the
// seed, the sort or the number of draws must hold for both.
std::vector<Word_Index> AlphabetLetters::GetRandomSeededPositionsForCollection(
    const Texts& box) const {
  // The first code points are subtracted, so the order of the letters does not matter: A and C
  // give -132 either way. The cast wraps this to a large unsigned number.
  int64_t seed = 0;
  for (const std::string& letter : box)
    if (size_t at = 0; !letter.empty()) seed -= NextCodePoint(letter, at);
  StableRandom random(static_cast<uint64_t>(seed));

  std::vector<Word_Index> positions;
  for (const std::string& letter : SortedByRarity(box)) {
    Texts words = GetCurrentCollection();
    std::erase_if(words, [&](const std::string& word) { return PlacesOf(letter, word).empty(); });
    // A letter that no word has gets no place, so there may be fewer places than letters.
    if (words.empty()) continue;
    const std::string& word = random.Pick(words);
    positions.push_back({word, random.Pick(PlacesOf(letter, word))});
  }
  return positions;
}
