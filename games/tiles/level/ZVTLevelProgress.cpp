/*
 * Stores the progress of the level in play and decides on loading whether it can be taken up
 * again. LoadProgress reads the save, rebuilds the saved board if its code differs from the
 * level's, and lets Fits replay the save on a copy. A save that fits becomes the progress;
 * otherwise the level is put back as it was and starts with a fresh progress that holds its code.
 */
#include "games/tiles/level/ZVTLevelProgress.h"

#include "app/App.h"
#include "app/player/GameInPlay.h"
#include "app/player/Player.h"
#include "games/tiles/level/ZVTLevel.h"
#include "games/tiles/level/ZVTSolver.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

static const GameInPlay kept(ZVTLevelProgress::LEVEL_PROGRESS_PREF_KEY);

DESCRIBE(ZVTTrackingLevelComplete) {
  Field(Described::HINTS_USED_KEY, &Described::hintsUsed);
  Field(Described::EXTRA_WORDS_FOUND_KEY, &Described::extraWordsFound);
  Field(Described::TRIAL_HINTS_USED_KEY, &Described::trialHintsUsed);
}

DESCRIBE(ZVTLevelProgress) {
  Field(Described::GRID_TILES_KEY, &Described::gridTiles);
  Field(Described::WORD_REGION_LETTERS_KEY, &Described::wordRegionLetters);
  Field(Described::PLAYER_LEVEL_KEY, &Described::playerLevel);
  Field(Described::LEVEL_CODE_KEY, &Described::levelCode);
  Field(Described::TRACKING_LEVEL_COMPLETE_KEY, &Described::trackingLevelComplete).Mark("folded");
  Field(Described::LETTERS_OWED_KEY, &Described::lettersOwed).Mark("if any").Mark("least", "0");
  Field(Described::EXTRA_WORDS_KEY, &Described::extraWords).Mark("if any");
}

void ZVTLevelProgress::SaveToJSON() {
  // Set before encoding, because LoadFromJSON takes up a save only if this number equals the
  // player's level.
  playerLevel = App::Player()->level();
  kept.Keep(Encode(TemplateModel::Keystash).Write());
}

void ZVTLevelProgress::LoadFromJSON() {
  kept.Resume([this](const Json& saved) {
    return saved[PLAYER_LEVEL_KEY].Int() == App::Player()->level() &&
           Decode(saved, TemplateModel::Keystash);
  });
}

void ZVTLevelProgress::Delete() {
  kept.End();
}

// ---- the level's ----

// The level as it was begun.
static Json BoardOf(const ZVTLevelProgress& saved) {
  constexpr int kLargest = 20;
  Rows<char> letters;
  for (const std::string& text : saved.gridTiles) {
    const Json tile = Json::Parse(text).value_or(Json())["tile"];
    const int x = tile["x"].Int(-1), y = tile["y"].Int(-1);
    const std::string letter = tile["letter"].Text();
    if (x < 0 || x > kLargest || y < 0 || y > kLargest || letter.size() != 1) return {};
    // Tiles may come in any order, so the board grows as needed: after (2, 0) and (0, 1) it is
    // three wide and two high, with the gaps marked invalid. The limit above keeps a damaged
    // number from asking for a huge board.
    const size_t width = std::max<size_t>(x + 1, letters.empty() ? 0 : letters[0].size());
    letters.resize(std::max<size_t>(y + 1, letters.size()));
    for (std::vector<char>& row : letters) row.resize(width, Tile::InvalidChar);
    letters[y][x] = letter[0];
  }
  const size_t answersBegin = saved.levelCode.find("][");
  if (letters.empty() || answersBegin == std::string::npos) return {};
  // From "[A,A,C,T][ACT,CAT]" this takes "ACT,CAT". The paths are not in the save, so LevelOf
  // finds them again.
  return LevelOf(letters, Split(Replace(saved.levelCode.substr(answersBegin + 2), "]", ""), ","));
}

// Whether the save is a state of this level from which it can be finished. It is tried on a copy.
static bool Fits(const ZVTLevelProgress& saved, const ZVTLevel& level) {
  // The code holds no places, so equal codes are not enough; the tiles are compared one by one
  // below.
  if (saved.levelCode != level.GetUniqueId()) return false;
  ZVTLevel trial(level.Serialize());
  const std::vector<std::string> answers = trial.SortedWords();
  const TilePath tiles = trial.ValidTiles();
  if (saved.wordRegionLetters.size() != answers.size() || saved.gridTiles.size() != tiles.size())
    return false;
  const auto isAnswer = [&](const std::string& word) { return trial.words.contains(word); };
  if (std::ranges::any_of(saved.extraWords, isAnswer)) return false;

  std::vector<std::string> open;
  for (size_t i = 0; i < answers.size(); ++i) {
    const std::string& line = saved.wordRegionLetters[i];
    if (line.size() != answers[i].size() || line.find_first_not_of("01") != line.npos) return false;
    // A line "101" still hides a letter and leaves its answer open, while "111" means found. The
    // found ones must be released before the tiles are compared, as their state depends on it.
    Contains(line, "0") ? open.push_back(answers[i]) : trial.ReleaseTilesOf(answers[i]);
  }
  for (size_t i = 0; i < tiles.size(); ++i) {
    const Json entry = Json::Parse(saved.gridTiles[i]).value_or(Json());
    // Whether a tile left early cannot be worked out from the answers, so it is taken from the
    // save. It must be set before HasLeft is asked.
    tiles[i]->removedRepeated = entry["tile"]["removedRepeated"].Bool();
    if (entry["tile"] != tiles[i]->Serialize()) return false;
    if ((entry["status"].Text() == "REMOVED") != tiles[i]->HasLeft()) return false;
  }
  // Each open answer needs one path whose tiles are all still there, or the level could not be
  // finished.
  return std::ranges::all_of(open, [&](const std::string& answer) {
    return std::ranges::any_of(trial.words[answer], [](const TilePath& path) {
      return std::ranges::none_of(path, &Tile::HasLeft);
    });
  });
}

ZVTLevelProgress& ZVTLevel::progress() {
  // Made at first use. The shared pointer gets its deleter here, where the type is complete, so
  // the header needs only a forward declaration.
  if (!progress_) progress_ = std::make_shared<ZVTLevelProgress>();
  return *progress_;
}

// Another version of the game may have another level of this number. The player goes on with that
// which he has begun.
void ZVTLevel::LoadProgress() {
  // Taken before the saved board may replace this one, so that a save that does not fit can be
  // undone. Deserialize rebuilds the grid, so tile pointers from before this call may no longer
  // hold.
  const Json todays = Serialize();
  ZVTLevelProgress saved;
  saved.LoadFromJSON();
  if (!saved.gridTiles.empty() && saved.levelCode != GetUniqueId())
    if (const Json begun = BoardOf(saved); !begun.IsNull())
      Deserialize(Json(begun).Set("c", chapter).Set("lvl", level));
  if (Fits(saved, *this)) {
    // Only the progress is taken over; the tiles of this level are not brought to the saved state
    // here.
    progress() = saved;
    return;
  }
  Deserialize(todays);
  progress() = {};
  progress().levelCode = GetUniqueId();
}

}  // namespace KVQ::Tilewhirl
