#pragma once
// Keeps what was found in a level, so that it can be left at any moment and played on later: a text
// of "1" (shown) and "0" for the cells of each line, in the record of the level, and the extra
// words that the level asks for. The board saves after each change and restores while it loads.

#include <string>
#include <vector>

class GameLevel;

class LevelProgress {
 public:
  using Texts = std::vector<std::string>;

  // `lines`: one text for each line of the board, in its order.
  static void Save(const GameLevel& level, const Texts& lines, const Texts& extraRequired);
  // One text for each line, or nothing when what is stored does not fit the board. Progress in the
  // older form also brings the extra words that were asked for then.
  static Texts Restore(const GameLevel& level, size_t lineCount, Texts& extraRequired);
  static void Clear();  // the extra words that were asked for; at the end of the level

  // ---- the older form: read once, never written ----
  static Texts GetAncient(const GameLevel& level, Texts& extraRequired);
  static void ClearAncient();

  // ---- where it is stored, by what is being played ----
  static std::string GetLevelProgressPrefKey();  // the older form
  static std::string GetExtraRequiredWordsProgressPrefKey();
};
