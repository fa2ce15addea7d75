/*
 * Keeps the player's progress through a collection of words and opens the boxes of letters that
 * fill it. BoxToOpen settles which box is next and what is in it, DrawOtherBox and RedrawBox
 * exchange its letters, and SaveBox puts them into the words and drops the box. The player's own
 * box and the progress live in the player's record, the kept boxes in Prefs, so the two are
 * written in different ways. Once the words are full, CollectReward pays and
 * CompleteCurrentCollection clears the record for the next collection.
 */
#include "features/alphabet/AlphabetCollection.h"

#include "app/App.h"
#include "app/due/Price.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "features/alphabet/AlphabetEcon.h"
#include "net/tracking/Events.h"

#include <algorithm>

// kCollection is the id given to Winnings and also the name the Ledger entry is made from, so
// earning, paying and marking must go on sharing it.
static constexpr std::string_view kKeptBoxesKey = "ab_kept_boxes", kCollection = "alphabet";

// ---- the box of the board's tiles ----

AlphabetCollection::Texts& AlphabetCollection::GetCurrentCollectionBox() const {
  return record().ab_currentCollectionBox;
}

bool AlphabetCollection::IsCollectionBoxFull() const {
  return std::ssize(GetCurrentCollectionBox()) >= tilesPerCollectionBox;
}

// Without letter data the draws are empty strings; BoxToOpen later draws those anew or drops them.
// Nothing is saved here.
void AlphabetCollection::FillCollectionBoxRandomly(int count) {
  Texts& box = GetCurrentCollectionBox();
  box.clear();
  for (int i = 0; i < count; ++i) box.push_back(PickNextCollectionLetter());
}

bool AlphabetCollection::inFTUX() const {
  return record().ab_nextLevel == 0;
}

void AlphabetCollection::CollectFTUXBox() {
  if (inFTUX()) record().ab_nextLevel = 1;
}

// ---- opening a box ----

Json AlphabetCollection::KeptBoxes() {
  return Prefs::GetJson(kKeptBoxesKey)["boxes"];
}

static void WriteKeptBoxes(const Json& boxes) {
  Prefs::SetJson(kKeptBoxesKey, Json().Set("boxes", boxes));
}

// Added at the end while boxes are opened from index 0, so the oldest goes first. An empty one is
// refused, as it would take a turn and bring nothing.
void AlphabetCollection::KeepBox(const Texts& letters) {
  if (!letters.empty()) WriteKeptBoxes(KeptBoxes().Add(JsonList(letters)));
}

// Must choose between the two stores just as BoxToOpen does, or the letters would land in a box
// that is not the next one.
void AlphabetCollection::ReplaceBoxToOpen(const Texts& letters) {
  if (HasKeptBox()) return WriteKeptBoxes(KeptBoxes().Set(size_t{0}, JsonList(letters)));
  GetCurrentCollectionBox() = letters;
  App::Player()->SaveState();
}

// Not a plain getter: replaced letters are written back, so that the next call returns the same
// box instead of drawing again. With C and Q in the box and no Q in the words, Q may become A, and
// C, A is stored.
AlphabetCollection::Texts AlphabetCollection::BoxToOpen() {
  Texts letters;
  const Json kept = KeptBoxes();
  for (const Json& letter : kept[size_t{0}]) letters.push_back(letter.Text());
  if (kept.empty()) letters = GetCurrentCollectionBox();

  Texts fitting = letters;
  for (std::string& letter : fitting)
    if (!InCollection(letter)) letter = PickNextCollectionLetter();
  std::erase(fitting, "");
  // Without data no letter can be drawn, and storing the result would lose the letters that were
  // dropped.
  if (fitting != letters && hasDataLoaded()) ReplaceBoxToOpen(fitting);
  return fitting;
}

Decimal AlphabetCollection::GetRedrawCost() {
  return AlphabetEcon::Get().ab_redrawCoinCost;
}

// A box that was bought or won keeps its classes, which may leave no choice.
AlphabetCollection::Texts AlphabetCollection::DrawOtherBox() {
  constexpr int kMostTries = 30;
  const Texts now = BoxToOpen();
  const bool kept = HasKeptBox();
  for (int tries = 0; tries < kMostTries; ++tries) {
    Texts other = now;
    for (std::string& letter : other)
      letter = kept ? RollLettersForRarity(GetRarity(letter), 1)[0] : PickNextCollectionLetter();
    // Compared without regard to order: A, B, B and B, A, B are the same box to the player. An
    // empty box equals each of its redraws, so it ends with none.
    if (!std::ranges::is_permutation(other, now)) return other;
  }
  return {};
}

bool AlphabetCollection::RedrawBox() {
  const Texts letters = DrawOtherBox();
  const Price price{
      .amount = GetRedrawCost(), .source = "Alphabet Tile Redraw", .staysWithSave = true};
  // The letters are drawn before the charge, so a box that cannot change costs nothing.
  if (letters.empty() || !price.Charge()) return false;
  ++record().ab_lifeftime_redraws;
  ReplaceBoxToOpen(letters);
  // Needed for the redraw count when the box is a kept one, because ReplaceBoxToOpen then writes
  // just the settings.
  App::Player()->SaveState();
  return true;
}

// The same one may be opened on two devices, and completes the same collection there.
void AlphabetCollection::SaveBox() {
  const Texts letters = BoxToOpen();
  // Built before any tile is placed, since placing changes the progress in it. After 2
  // collections, with progress CAT010 and letters A and T, it reads "2 CAT010A T"; two devices in
  // the same state get the same mark.
  const std::string box = Concat(record().ab_totalCollectionsComplete, " ",
                                 Join(GetCurrentCollectionProgress(), " "), Join(letters, " "));
  const Ledger::Once once(Concat("letters ", Ledger::MarkOf(box)));
  for (const auto& [word, index] : GetRandomSeededPositionsForCollection(letters))
    CollectTileFromBox(word, index);
  // Removal fails when no box is kept, and then it was the own box that was opened.
  if (Json kept = KeptBoxes(); kept.Remove(size_t{0})) {
    WriteKeptBoxes(kept);
  } else {
    GetCurrentCollectionBox().clear();
  }
  CollectFTUXBox();
  App::Player()->SaveState();
}

// ---- progress ----

// An entry is a word and its flags: "CAT010". By its length it is not that of CATS.
static bool IsEntryOf(const std::string& word, const std::string& entry) {
  return entry.starts_with(word) && entry.size() == word.size() + LetterCount(word);
}

const AlphabetCollection::Texts& AlphabetCollection::GetCurrentCollectionProgress() const {
  return record().ab_currentCollectionProgress;
}

// A word without an entry has no letters yet: CAT gives "000". The flags start after the word's
// bytes, one for each letter.
std::string AlphabetCollection::FlagsOf(const std::string& word, const Texts& progress) {
  for (const std::string& entry : progress)
    if (IsEntryOf(word, entry)) return entry.substr(word.size());
  return std::string(LetterCount(word), '0');
}

bool AlphabetCollection::HasCollectedWordAtIndex(const std::string& word, int letterIndex) const {
  return FlagsOf(word, GetCurrentCollectionProgress()).at(letterIndex) == '1';
}

// Sets one flag, or adds coins to the bonus if it was set before. It leaves saving to the caller,
// so that SaveBox can save the whole box at once.
void AlphabetCollection::CollectTileFromBox(const std::string& word, int letterIndex) {
  PlayerProperties& player = record();
  // Stored before the first entry is added, because from then on GetCurrentCollection reads these
  // words and not the list. Later calls assign the words to themselves.
  player.ab_currentCollectionWords = GetCurrentCollection();
  std::string flags = FlagsOf(word, player.ab_currentCollectionProgress);
  if (std::exchange(flags.at(letterIndex), '1') == '1') {
    player.ab_currentCollectionBonus += GetRewardForLetter(LetterAt(word, letterIndex));
  } else {
    // The old entry goes before the new one is added, so a word has one entry: CAT010 with its
    // first letter becomes CAT110.
    std::erase_if(player.ab_currentCollectionProgress,
                  [&](const std::string& entry) { return IsEntryOf(word, entry); });
    player.ab_currentCollectionProgress.push_back(word + flags);
  }
  // Tiles of the same box that land after the last gap is filled come here again, each with an
  // amount raised by its own bonus.
  if (!IsCurrentCollectionComplete()) return;
  Winnings::Earn(
      {.id = std::string(kCollection),
       .wonIn = Localization::Localize("alphabet_complete_upper", "COLLECTION COMPLETE!"),
       .source = std::string(Events::WG_ALPHABET_COLLECTION),
       .things = {{"credits", GetCurrentRewardAmount()}},
       .feature = "alphabet"});
}

// The test for no words matters, as all_of is true for an empty list and missing data would count
// as a finished collection.
bool AlphabetCollection::IsCurrentCollectionComplete() const {
  const Texts& words = GetCurrentCollection();
  return !words.empty() && std::ranges::all_of(words, [this](const std::string& word) {
    return !Contains(FlagsOf(word, GetCurrentCollectionProgress()), "0");
  });
}

Decimal AlphabetCollection::GetCurrentRewardAmount() const {
  return AlphabetEcon::Get().ab_completeCollectionReward + record().ab_currentCollectionBonus;
}

// The amount has to be read before CompleteCurrentCollection, which sets the bonus to 0.
void AlphabetCollection::CollectReward() {
  const Ledger::Once once(Ledger::Earned(kCollection));
  Rewards::Give("credits", GetCurrentRewardAmount(), {Events::WG_ALPHABET_COLLECTION});
  CompleteCurrentCollection();
}

// The order counts. Box and progress are emptied first, because FollowLanguage takes up the game's
// language just when both are empty; the index moves on after that, since it wraps at the size of
// the list then loaded. Kept boxes stay, and BoxToOpen fits their letters to the new words.
void AlphabetCollection::CompleteCurrentCollection() {
  PlayerProperties& player = record();
  player.ab_currentCollectionBox.clear();
  player.ab_currentCollectionProgress.clear();
  player.ab_currentCollectionBonus = 0;
  FollowLanguage();
  ClearPendingTile();
  GoToNextCollection();
  ++player.ab_totalCollectionsComplete;
  Winnings::MarkHad(kCollection);
  App::Player()->SaveState();
}

// Both conditions are needed: the words are full here, and the Ledger already has the reward, so
// the collection is left without paying again.
void AlphabetCollection::LeaveIfCollectedElsewhere() {
  if (IsCurrentCollectionComplete() && Ledger::Has(Ledger::Earned(kCollection)))
    CompleteCurrentCollection();
}
