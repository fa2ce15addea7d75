#pragma once
// What the makers of levels remember about the player: how long the base words of a chapter are,
// and which words of that length were already on the board, in whatever mode, so that none is made
// a base word soon again. Kept from one run to the next.

#include <string>
#include <string_view>
#include <vector>

class GameLevel;

class PlayerVars {
 public:
  static PlayerVars& Get();  // read when first asked for

  // One for each place in a chapter; later places take the last.
  std::vector<int> plv_chapterWordLengths;
  int WordLength(int levelWithinChapter) const;  // from 1
  void PrepPlayerVarsForNewChapter();            // another order

  const std::vector<std::string>& playedWords() const { return plv_playedWords; }
  bool HasPlayed(std::string_view word) const;
  void AddPlayed(std::string_view word);
  void AddPlayedWheel(const GameLevel& level);  // all words of its length: they are the same wheel
  void ForgetPlayed(std::string_view word);
  void ForgetPlayedOfLength(size_t letters);

  void StorePlayerVars() const;  // on disk after the next save
  void LoadPlayerVars();

 private:
  std::vector<std::string> plv_playedWords;
};
