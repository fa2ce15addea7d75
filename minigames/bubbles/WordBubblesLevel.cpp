/*
 * Fills a level with words by trial: draw a length that suits the fragments still needed, pick a
 * word of it, cut it, and let Add decide whether it fits. Add judges by Spellings, which lists the
 * ways to form a word from given fragments. A refused word changes nothing, so the loop simply
 * draws again until the level is full or the draws run out.
 */
#include "minigames/bubbles/WordBubblesLevel.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

namespace KVQ::Minigames::Bubbles {

using Pieces = std::vector<std::string>;

static constexpr int kMostDraws = 60;

std::string ToText(const WordBubblesCategory& category) {
  std::string text = "catName:" + category.Category;
  for (const auto& [length, words] : category.LetterWordsDic) {
    text += Concat(", ", length, ": ");
    for (const std::string& word : words) text += " ," + word;
  }
  return text;
}

std::string ToText(const WordBubblesLevelData& row) {
  return Concat("Level:", row.LevelIndex, ", time:", row.TimeLength,
                ", fragCount:", row.FragmentsCount);
}

// Tries each beginning of the word that exists as a fragment and spells the rest from the others.
// An empty word has one spelling, the empty row, which ends the recursion; no spelling at all
// means a dead end. BLUE from BL, UE, B and LUE gives B-LUE, then BL-UE: shorter first pieces come
// first. Equal fragments do not add spellings, as find stops at the first copy.
std::vector<Pieces> Spellings(std::string_view word, const Pieces& fragments) {
  if (word.empty()) return {Pieces()};
  std::vector<Pieces> spellings;
  for (size_t length = 1; length <= word.size(); ++length) {
    const auto first = std::ranges::find(fragments, word.substr(0, length));
    if (first == fragments.end()) continue;
    Pieces others = fragments;
    // One copy goes, so a fragment that is there twice can be used twice.
    others.erase(others.begin() + (first - fragments.begin()));
    for (Pieces& rest : Spellings(word.substr(length), others)) {
      rest.insert(rest.begin(), *first);
      spellings.push_back(rest);
    }
  }
  return spellings;
}

WordBubblesLevel::WordBubblesLevel(const WordBubblesLevelData& row, const Pieces& tutorialWords)
    : RequiredWords(tutorialWords.begin(), tutorialWords.end()), Category("color"), LevelData(row) {
  // The pieces stay in reading order, GR, EEN, BL, UE, because the tutorial points to them by
  // counting up.
  for (const std::string& word : tutorialWords)
    if (word == "GREEN" || word == "BLUE")
      Elements.insert(Elements.end(), {word.substr(0, 2), word.substr(2)});
}

// The last one or two fragments of a level decide their word's length and cut.
static int DrawLength(int fragmentsLeft) {
  return fragmentsLeft == 1   ? 3
         : fragmentsLeft == 2 ? Random().FromTo(4, 5)
                              : Random().FromTo(3, 8);
}

static Pieces Cut(const std::string& word, int fragmentsLeft) {
  // A single piece left takes the word whole, and two take its halves: five letters become 2 and
  // 3.
  if (fragmentsLeft == 1) return {word};
  if (fragmentsLeft == 2) return {word.substr(0, word.size() / 2), word.substr(word.size() / 2)};
  Pieces pieces;
  // substr stops at the end of the word, so the last piece can be shorter: seven letters may be
  // cut 3, 3, 1. With three fragments left, eight letters cut in twos give four pieces, which is
  // how a level gets one too many.
  for (size_t at = 0; at < word.size(); at += pieces.back().size())
    pieces.push_back(word.substr(at, Random().FromTo(2, 3)));
  return pieces;
}

WordBubblesLevel::WordBubblesLevel(const WordBubblesLevelData& row,
                                   const WordBubblesCategory& category)
    : Category(category.Category), LevelData(row) {
  // A draw can come to nothing, when the category lacks that length or Add refuses the word, so
  // the number of draws is bounded and the level may stay short.
  for (int draws = 0; draws < kMostDraws; ++draws) {
    const int left = row.FragmentsCount - int(Elements.size());
    if (left <= 0) return;
    const auto words = category.LetterWordsDic.find(DrawLength(left));
    if (words == category.LetterWordsDic.end() || words->second.empty()) continue;
    const std::string& word = Random().Pick(words->second);
    Add(word, Cut(word, left));
  }
}

// Unless a piece reads as something ugly, the word is there already, or some word could then be
// spelled in two ways.
void WordBubblesLevel::Add(const std::string& word, const Pieces& pieces) {
  const auto offends = [](const std::string& piece) {
    return Vocabulary::Of("en").LineOffends(piece);
  };
  if (std::ranges::any_of(pieces, offends)) return;
  // The pieces are mixed into a copy, so a return below leaves the level as it was.
  Pieces all = Elements;
  for (const std::string& piece : pieces)
    all.insert(all.begin() + Random().Below(int(all.size())), piece);
  // The test runs both ways: the new word may be spelled with older pieces, and an older word with
  // the new ones. A repeated piece is no obstacle: CARPET from CAR, PET and another PET still has
  // one spelling.
  const auto isClear = [&](const std::string& each) { return Spellings(each, all).size() == 1; };
  if (RequiredWords.contains(word) || !isClear(word) ||
      !std::ranges::all_of(RequiredWords, isClear))
    return;
  Elements = std::move(all);
  RequiredWords.insert(word);
}

}  // namespace KVQ::Minigames::Bubbles
