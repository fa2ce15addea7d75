#include "games/tiles/level/ZVTLevelProgress.h"

#include "app/App.h"
#include "app/player/GameInPlay.h"
#include "app/player/Player.h"
#include "games/tiles/level/ZVTLevel.h"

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
}

void ZVTLevelProgress::SaveToJSON() {
  playerLevel = App::Player()->level();
  kept.Keep(*this);
}

void ZVTLevelProgress::LoadFromJSON() {
  kept.Resume([this](const Json& saved) {
    return saved[PLAYER_LEVEL_KEY].Int() == App::Player()->level() &&
           saved[LEVEL_CODE_KEY].Text() == levelCode && Decode(saved, TemplateModel::Keystash);
  });
}

void ZVTLevelProgress::Delete() {
  kept.End();
}

// ---- the level's ----

// Whether the save is a state of this level from which it can be finished. It is tried on a copy.
static bool Fits(const ZVTLevelProgress& saved, const ZVTLevel& level) {
  ZVTLevel trial(level.Serialize());
  const std::vector<std::string> answers = trial.SortedWords();
  const TilePath tiles = trial.ValidTiles();
  if (saved.wordRegionLetters.size() != answers.size() || saved.gridTiles.size() != tiles.size())
    return false;

  std::vector<std::string> open;
  for (size_t i = 0; i < answers.size(); ++i) {
    const std::string& line = saved.wordRegionLetters[i];
    if (line.size() != answers[i].size() || line.find_first_not_of("01") != line.npos) return false;
    Contains(line, "0") ? open.push_back(answers[i]) : trial.ReleaseTilesOf(answers[i]);
  }
  for (size_t i = 0; i < tiles.size(); ++i) {
    const Json entry = Json::Parse(saved.gridTiles[i]).value_or(Json());
    tiles[i]->removedRepeated = entry["tile"]["removedRepeated"].Bool();
    if (entry["tile"] != tiles[i]->Serialize()) return false;
    if ((entry["status"].Text() == "REMOVED") != tiles[i]->HasLeft()) return false;
  }
  return std::ranges::all_of(open, [&](const std::string& answer) {
    return std::ranges::any_of(trial.words[answer], [](const TilePath& path) {
      return std::ranges::none_of(path, &Tile::HasLeft);
    });
  });
}

ZVTLevelProgress& ZVTLevel::progress() {
  if (!progress_) progress_ = std::make_shared<ZVTLevelProgress>();
  return *progress_;
}

void ZVTLevel::LoadProgress() {
  ZVTLevelProgress fresh;
  fresh.levelCode = GetUniqueId();
  ZVTLevelProgress saved = fresh;
  saved.LoadFromJSON();
  progress() = Fits(saved, *this) ? saved : fresh;
}

void ZVTLevel::ResetProgress() {
  progress() = {};
  progress().Delete();
}

}  // namespace KVQ::Tilewhirl
