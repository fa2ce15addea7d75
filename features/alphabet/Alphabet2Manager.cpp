#include "features/alphabet/Alphabet2Manager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "features/alphabet/AlphabetEcon.h"
#include "net/tracking/Events.h"

#include <algorithm>
#include <cmath>

using enum LetterRarity;

static constexpr std::string_view kKeptBoxesKey = "ab_kept_boxes", kCollection = "alphabet";
// A letter is of that class up to this frequency.
static constexpr float uncommonThreshold = 6, rareThreshold = 2.2f, superThreshold = 0.5f;

DESCRIBE(Alphabet2Manager, Component) {
  Function("OnLocalize", &Alphabet2Manager::FollowLanguage);
}
static const SceneManagers::Entry manager(kAlphabetGames, "Alphabet2Manager",
                                          {SceneType::Bootstrap}, 15, [](SceneObject& object) {
                                            object.Add<Alphabet2Manager>();
                                          });

void Alphabet2Manager::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  FollowLanguage();
  if (IsCurrentCollectionComplete() && Ledger::Has(Ledger::Earned(kCollection)))
    CompleteCurrentCollection();  // he has had its reward on another device
}

Alphabet2Manager::Record Alphabet2Manager::record() {
  PlayerProperties& p = *App::Player()->properties;
  return {.currentCollectionIndex = p.ab_currentCollectionIndex,
          .totalCollectionsComplete = p.ab_totalCollectionsComplete,
          .nextLevelWithTile = p.ab_nextLevel,
          .lifetimeRedraws = p.ab_lifeftime_redraws,
          .currentCollectionRewardBonus = p.ab_currentCollectionBonus,
          .currentCollectionBox = p.ab_currentCollectionBox,
          .currentCollectionProgress = p.ab_currentCollectionProgress,
          .currentCollectionWords = p.ab_currentCollectionWords,
          .currentLanguage = p.ab_currentLanguage};
}

// ---- whether there is one ----

static bool IsSupported(std::string_view language) {
  return std::ranges::count(Alphabet2Manager::supportLangs, language) > 0;
}

bool Alphabet2Manager::LanguageSupported() {
  return IsSupported(MetaGame().GetCurrentLanguage());
}

bool Alphabet2Manager::IsAvailable() {
  return LanguageSupported() && Instance() && Instance()->isAvailable();
}

bool Alphabet2Manager::isAvailable() const {
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        AlphabetEcon::Get().ab_unlockLevel);
}

bool Alphabet2Manager::canAddGameplayTile() {
  return !PlayerHooks::Get().playingDailyChallenge();
}

// ---- data ----

std::string Alphabet2Manager::WantedLanguage() const {
  const Record player = record();
  if (player.currentCollectionBox.empty() && player.currentCollectionProgress.empty())
    return MetaGame().GetCurrentLanguage();
  return IsSupported(player.currentLanguage) ? player.currentLanguage : "en";
}

void Alphabet2Manager::FollowLanguage() {
  if (!LanguageSupported()) return;
  const std::string wanted = WantedLanguage();
  if (wanted != loadedLanguage_ || wanted != record().currentLanguage) ParseAlphabetData();
  record().currentCollectionWords = GetCurrentCollection();  // until 1.0.0 they were not noted
}

// The game's own file, or else the one for all games.
static std::string ReadData(const std::string& file) {
  const std::string own = Concat("data/umbrella/", ZareRir::GamePathName(), "/", file);
  return Resources::Text(Resources::Exists(own) ? own : "features/alphabet/" + file).value_or("");
}

void Alphabet2Manager::ParseAlphabetData() {
  if (!LanguageSupported())
    return Log::Error("ParseAlphabetData for unsupported lang: ", MetaGame().GetCurrentLanguage());
  const Record player = record();
  loadedLanguage_ = WantedLanguage();
  if (std::exchange(player.currentLanguage, loadedLanguage_) != loadedLanguage_) ClearPendingTile();
  Log::Warning("Alphabet -- getting collection data for: ", loadedLanguage_);

  AlphabetCollections.clear();
  const Json collections =
      Json::Parse(ReadData("alphabet_collection_" + loadedLanguage_)).value_or(Json());
  for (const auto& [name, words] : collections.Members())
    if (int index; FromText(name, index))
      for (const Json& word : words) AlphabetCollections[index].push_back(ToUpper(word.Text()));

  AlphabetLetterData.clear();
  for (const std::string& line : Split(ReadData("alphabet_rarity_" + loadedLanguage_), "\n")) {
    const Texts fields = Split(line, "\t");
    if (float frequency; fields.size() == 2 && FromText(fields[1], frequency))
      AlphabetLetterData.emplace_back(ToUpper(fields[0]), frequency);
  }

  if (const int count = std::ssize(AlphabetCollections);
      count && player.currentCollectionIndex >= count) {
    player.currentCollectionIndex %= count;
    Log::Warning("Alphabet -- too few Collections, setting index to: ",
                 player.currentCollectionIndex);
  }
}

// An entry is a word and its flags: "CAT010". By its length it is not that of CATS.
static bool IsEntryOf(const std::string& word, const std::string& entry) {
  return entry.starts_with(word) && entry.size() == word.size() + LetterCount(word);
}

// A device with 1.0.0 leaves the words of the last one there.
const Alphabet2Manager::Texts& Alphabet2Manager::GetCurrentCollection() const {
  const Record player = record();
  const Texts &words = player.currentCollectionWords, &progress = player.currentCollectionProgress;
  const auto isOfThem = [&](const std::string& entry) {
    return std::ranges::any_of(words, [&](const auto& word) { return IsEntryOf(word, entry); });
  };
  return !progress.empty() && std::ranges::all_of(progress, isOfThem) ? words : ListedCollection();
}

const Alphabet2Manager::Texts& Alphabet2Manager::ListedCollection() const {
  static const Texts none;
  if (AlphabetCollections.empty()) return none;
  // The server may have put any number there since the data was read.
  const int index = std::max(record().currentCollectionIndex, 0) % std::ssize(AlphabetCollections);
  const auto found = AlphabetCollections.find(index);
  return found == AlphabetCollections.end() ? none : found->second;
}

LetterRarity Alphabet2Manager::GetRarity(float frequency) {
  if (frequency > uncommonThreshold) return COMMON;
  if (frequency > rareThreshold) return UNCOMMON;
  return frequency > superThreshold ? RARE : SUPER;
}

LetterRarity Alphabet2Manager::GetRarity(std::string_view letter) const {
  for (const auto& [known, frequency] : AlphabetLetterData)
    if (known == letter) return GetRarity(frequency);
  Log::Error("AplhabetLetterData doesn't contain: ", letter);
  return COMMON;
}

Decimal Alphabet2Manager::GetRewardByRarity(Rarity rarity) {
  constexpr int commonReward = 1, uncommonReward = 3, rareReward = 5, superReward = 15;
  constexpr int kCoins[] = {commonReward, uncommonReward, rareReward, superReward};
  const auto index = static_cast<size_t>(rarity);
  return index < std::size(kCoins) ? kCoins[index] : 0;
}

Decimal Alphabet2Manager::GetRewardForLetter(std::string_view letter) const {
  return GetRewardByRarity(GetRarity(letter));
}

// ---- letters ----

static std::vector<int> PlacesOf(const std::string& letter, const std::string& word) {
  std::vector<int> places;
  const Alphabet2Manager::Texts letters = Letters(word);
  for (int i = 0; i < std::ssize(letters); ++i)
    if (letters[i] == letter) places.push_back(i);
  return places;
}

bool Alphabet2Manager::InCollection(const std::string& letter) const {
  return std::ranges::any_of(GetCurrentCollection(), [&](const std::string& word) {
    return !PlacesOf(letter, word).empty();
  });
}

std::string Alphabet2Manager::PickNextCollectionLetter() const {
  RandomSet weighted;
  Texts letters;
  for (const auto& [letter, frequency] : AlphabetLetterData) {
    if (!InCollection(letter)) continue;
    weighted.add(std::ssize(letters), std::nearbyint(frequency * 100));
    letters.push_back(letter);
  }
  if (!letters.empty()) return letters[weighted.roll()];
  Log::Warning("No matching letters...");
  return "";
}

Alphabet2Manager::Texts Alphabet2Manager::RollLettersForRarity(Rarity rarity, int count) const {
  Texts candidates, rolled;
  for (const auto& [letter, frequency] : AlphabetLetterData)
    if (GetRarity(frequency) == rarity && InCollection(letter)) candidates.push_back(letter);
  for (int i = 0; i < count; ++i)
    rolled.push_back(candidates.empty() ? PickNextCollectionLetter() : Random().Pick(candidates));
  std::erase(rolled, "");
  return rolled;
}

Alphabet2Manager::Texts Alphabet2Manager::SortedByRarity(Texts letters) const {
  std::ranges::stable_sort(letters, {}, [this](const std::string& l) { return GetRarity(l); });
  return letters;
}

std::vector<Word_Index> Alphabet2Manager::GetRandomSeededPositionsForCollection(
    const Texts& box) const {
  int64_t seed = 0;
  for (const std::string& letter : box)
    if (size_t at = 0; !letter.empty()) seed -= NextCodePoint(letter, at);
  StableRandom random(static_cast<uint64_t>(seed));

  std::vector<Word_Index> positions;
  for (const std::string& letter : SortedByRarity(box)) {
    Texts words = GetCurrentCollection();
    std::erase_if(words, [&](const std::string& word) { return PlacesOf(letter, word).empty(); });
    if (words.empty()) continue;
    const std::string& word = random.Pick(words);
    positions.push_back({word, random.Pick(PlacesOf(letter, word))});
  }
  return positions;
}

// ---- the box of the board's tiles ----

bool Alphabet2Manager::IsCollectionBoxFull() const {
  return std::ssize(record().currentCollectionBox) >= tilesPerCollectionBox;
}

void Alphabet2Manager::FillCollectionBoxRandomly(int count) {
  Texts& box = record().currentCollectionBox;
  box.clear();
  for (int i = 0; i < count; ++i) box.push_back(PickNextCollectionLetter());
}

void Alphabet2Manager::CollectFTUXBox() {
  if (inFTUX()) record().nextLevelWithTile = 1;
}

// ---- opening a box ----

Json Alphabet2Manager::KeptBoxes() {
  return Prefs::GetJson(kKeptBoxesKey)["boxes"];
}

static void WriteKeptBoxes(const Json& boxes) {
  Prefs::SetJson(kKeptBoxesKey, Json().Set("boxes", boxes));
}

void Alphabet2Manager::KeepBox(const Texts& letters) {
  if (!letters.empty()) WriteKeptBoxes(KeptBoxes().Add(JsonList(letters)));
}

void Alphabet2Manager::ReplaceBoxToOpen(const Texts& letters) {
  if (HasKeptBox()) return WriteKeptBoxes(KeptBoxes().Set(size_t{0}, JsonList(letters)));
  record().currentCollectionBox = letters;
  App::Player()->SaveState();
}

Alphabet2Manager::Texts Alphabet2Manager::BoxToOpen() {
  Texts letters;
  const Json kept = KeptBoxes();
  for (const Json& letter : kept[size_t{0}]) letters.push_back(letter.Text());
  if (kept.empty()) letters = record().currentCollectionBox;

  Texts fitting = letters;
  for (std::string& letter : fitting)
    if (!InCollection(letter)) letter = PickNextCollectionLetter();
  std::erase(fitting, "");
  if (fitting != letters && hasDataLoaded()) ReplaceBoxToOpen(fitting);
  return fitting;
}

Decimal Alphabet2Manager::redrawCoinCost() {
  return AlphabetEcon::Get().ab_redrawCoinCost;
}

// A box that was bought or won keeps its classes, which may leave no choice.
Alphabet2Manager::Texts Alphabet2Manager::DrawOtherBox() {
  constexpr int kMostTries = 30;
  const Texts now = BoxToOpen();
  const bool kept = HasKeptBox();
  for (int tries = 0; tries < kMostTries; ++tries) {
    Texts other = now;
    for (std::string& letter : other)
      letter = kept ? RollLettersForRarity(GetRarity(letter), 1)[0] : PickNextCollectionLetter();
    if (!std::ranges::is_permutation(other, now)) return other;
  }
  return {};
}

bool Alphabet2Manager::RedrawBox() {
  const Texts letters = DrawOtherBox();
  const Price price{
      .amount = GetRedrawCost(), .source = "Alphabet Tile Redraw", .staysWithSave = true};
  if (letters.empty() || !price.Charge()) return false;
  ++record().lifetimeRedraws;
  ReplaceBoxToOpen(letters);
  App::Player()->SaveState();
  return true;
}

// The same one may be opened on two devices, and completes the same collection there.
void Alphabet2Manager::SaveBox() {
  const Texts letters = BoxToOpen();
  const std::string box = Concat(record().totalCollectionsComplete, " ",
                                 Join(record().currentCollectionProgress, " "), Join(letters, " "));
  const Ledger::Once once(Concat("letters ", Ledger::MarkOf(box)));
  for (const auto& [word, index] : GetRandomSeededPositionsForCollection(letters))
    CollectTileFromBox(word, index);
  if (Json kept = KeptBoxes(); kept.Remove(size_t{0})) {
    WriteKeptBoxes(kept);
  } else {
    record().currentCollectionBox.clear();
  }
  CollectFTUXBox();
  App::Player()->SaveState();
}

// ---- progress ----

std::string Alphabet2Manager::FlagsOf(const std::string& word, const Texts& progress) {
  for (const std::string& entry : progress)
    if (IsEntryOf(word, entry)) return entry.substr(word.size());
  return std::string(LetterCount(word), '0');
}

bool Alphabet2Manager::HasCollectedWordAtIndex(const std::string& word, int letterIndex) const {
  return FlagsOf(word, record().currentCollectionProgress).at(letterIndex) == '1';
}

void Alphabet2Manager::CollectTileFromBox(const std::string& word, int letterIndex) {
  const Record player = record();
  player.currentCollectionWords = GetCurrentCollection();
  std::string flags = FlagsOf(word, player.currentCollectionProgress);
  if (std::exchange(flags.at(letterIndex), '1') == '1') {
    player.currentCollectionRewardBonus += GetRewardForLetter(LetterAt(word, letterIndex));
  } else {
    std::erase_if(player.currentCollectionProgress,
                  [&](const std::string& entry) { return IsEntryOf(word, entry); });
    player.currentCollectionProgress.push_back(word + flags);
  }
  if (!IsCurrentCollectionComplete()) return;
  Winnings::Earn(
      {.id = std::string(kCollection),
       .wonIn = Localization::Localize("alphabet_complete_upper", "COLLECTION COMPLETE!"),
       .source = std::string(Events::WG_ALPHABET_COLLECTION),
       .things = {{"credits", GetCurrentRewardAmount()}}});
}

bool Alphabet2Manager::IsCurrentCollectionComplete() const {
  const Texts& words = GetCurrentCollection();
  return !words.empty() && std::ranges::all_of(words, [](const std::string& word) {
    return FlagsOf(word, record().currentCollectionProgress).find_first_not_of('1') ==
           std::string::npos;
  });
}

Decimal Alphabet2Manager::completeCollectionReward() {
  return AlphabetEcon::Get().ab_completeCollectionReward;
}

Decimal Alphabet2Manager::GetCurrentRewardAmount() const {
  return completeCollectionReward() + record().currentCollectionRewardBonus;
}

void Alphabet2Manager::CompleteCurrentCollection() {
  const Record player = record();
  player.currentCollectionBox.clear();
  player.currentCollectionProgress.clear();
  player.currentCollectionRewardBonus = 0;
  FollowLanguage();
  ClearPendingTile();
  if (const int count = std::ssize(AlphabetCollections))
    player.currentCollectionIndex =
        (std::max(player.currentCollectionIndex, 0) % count + 1) % count;
  ++player.totalCollectionsComplete;
  Winnings::Remove(kCollection);
  Ledger::ComesBy(Ledger::Earned(kCollection));  // until 1.0.0 it was not kept there
  App::Player()->SaveState();
}

// ---- for the debug page ----

void Alphabet2Manager::QAHACK_CompleteCurrentCollection() {
  for (const std::string& word : GetCurrentCollection())
    for (int i = 0; i < std::ssize(Letters(word)); ++i) CollectTileFromBox(word, i);
}

Routine Alphabet2Manager::SampleDraws() {
  record().currentCollectionBox.clear();
  record().currentCollectionProgress.clear();
  record().currentCollectionRewardBonus = 0;
  int draws = 0;
  for (; hasDataLoaded() && !IsCurrentCollectionComplete(); ++draws) {
    FillCollectionBoxRandomly(tilesPerCollectionBox);
    for (const auto& [word, index] :
         GetRandomSeededPositionsForCollection(record().currentCollectionBox))
      CollectTileFromBox(word, index);
    record().currentCollectionBox.clear();
    co_await NextFrame();
  }
  Log::Error(Format("Complete collection after {0} draws", draws));
}
