#pragma once
// The words of a language, the same for every game and mini-game: which may be asked for, which are
// only accepted, and which letters must not be handed out or lie side by side. Words are tiles of
// two to eight capitals. content/words says where they come from.

#include "words/levels/WordList.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class WordClass {
  AskedFor,  // known and clean, and never an anagram of a slur
  Accepted,  // counts when a player finds it: rare, inflected or delicate
  Refused,   // no word, a name, an abbreviation, a slur or crude
};

class Vocabulary {
 public:
  using Words = std::vector<std::string>;

  // Good until the game ends. A language without lists has no words.
  static const Vocabulary& Of(std::string_view language);
  explicit Vocabulary(std::string_view language);

  // ---- words; their lists are read at the first question ----
  const WordList& asked() const;
  const WordList& accepted() const;
  WordClass ClassOf(std::string_view word) const;  // For tests.
  // Whether a player may look up what it means. Only English has meanings, and none of delicate
  // words.
  bool Explains(std::string_view word) const;
  // All that count, asked for or not.
  Words SpelledBy(std::string_view letters, size_t shortest) const;

  // ---- letters that are handed out ----
  bool IsAnagramOfSlur(std::string_view letters) const;
  // Whether tiles in a ring read as a slur or a crude word, from any place and either way round, or
  // as a delicate one while they do not spell another word.
  bool Offends(const Words& ring) const;
  // The same of tiles in a line, read only forwards. A blank parts them. What is part of one of
  // the `answers` is meant to stand there.
  bool LineOffends(std::string_view line, const Words& answers = {}) const;
  // All rows, which stand below each other from the left, and all columns, read downwards.
  bool BoardOffends(const Words& rows, const Words& answers = {}) const;
  // `order` names the tile of each place of a ring. The same order if it does not offend, else the
  // next one that does not; the same again if there is none.
  std::vector<int> DecentOrder(const Words& tiles, std::vector<int> order) const;

 private:
  std::string Read(std::string_view list) const;

  const std::string language_;
  const WordList slurs_, crude_, delicate_;
  mutable std::optional<WordList> asked_, accepted_, explained_;
};
