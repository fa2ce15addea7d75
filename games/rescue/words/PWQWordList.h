#pragma once
// The word lists as the pet-rescue board and its game mode ask them. It stands in the level's scene
// and is complete as soon as it exists, since the first letters are drawn before the first frame.

#include "app/KestrelSingleton.h"
#include "games/rescue/words/WordBook.h"

class PWQWordList : public KestrelSingleton<PWQWordList> {
 public:
  using LetterCounts = Pawlexa::LetterCounts;

  bool IsWord(std::string_view wordToCheck) const;  // upper case, as are the answers below
  std::optional<std::string> TryFormWord(const LetterCounts& charCount,
                                         const LetterCounts* requiredChar = nullptr) const;
  bool HasWord(const LetterCounts& charCount, const LetterCounts& requiredChar) const;
  std::optional<std::string> TryWordHint(const LetterCounts& charCountPlayerSelected,
                                         const LetterCounts& charCountEntirePool,
                                         const Pawlexa::WordBook::Help& helpOf = {}) const;
  // Nothing calls this yet.
  static int GetUpperCharIndex(char character) { return character - 'A'; }

 protected:
  void InitKestrelSingleton() override { LoadGenerativeWordLists(); }

 private:
  static void LoadGenerativeWordLists() { Pawlexa::ShippedWords(); }
};
