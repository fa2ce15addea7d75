#include "games/tiles/level/ZVTLevelProgress.h"

#include "app/App.h"
#include "app/player/GameInPlay.h"
#include "app/player/Player.h"
#include "engine/data/Json.h"
#include "games/tiles/level/ZVTLevel.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

static const GameInPlay kept(ZVTLevelProgress::LEVEL_PROGRESS_PREF_KEY);

std::string ZVTTrackingLevelComplete::ToString() const {
  return Json()
      .Set(HINTS_USED_KEY, hintsUsed)
      .Set(EXTRA_WORDS_FOUND_KEY, extraWordsFound)
      .Set(TRIAL_HINTS_USED_KEY, trialHintsUsed)
      .Write();
}

void ZVTTrackingLevelComplete::Load(const Json& info) {
  if (info.Has(HINTS_USED_KEY)) hintsUsed = info[HINTS_USED_KEY].Int();
  if (info.Has(EXTRA_WORDS_FOUND_KEY)) extraWordsFound = info[EXTRA_WORDS_FOUND_KEY].Int();
  if (info.Has(TRIAL_HINTS_USED_KEY)) trialHintsUsed = info[TRIAL_HINTS_USED_KEY].Int();
}

// ---- the record ----

void ZVTLevelProgress::SaveToJSON() {
  Json saved;
  saved.Set(GRID_TILES_KEY, JsonList(gridTiles))
      .Set(WORD_REGION_LETTERS_KEY, JsonList(wordRegionLetters))
      .Set(PLAYER_LEVEL_KEY, App::Player()->level())
      .Set(LEVEL_CODE_KEY, levelCode)
      .Set(TRACKING_LEVEL_COMPLETE_KEY, trackingLevelComplete.ToString());
  if (lettersOwed > 0) saved.Set(LETTERS_OWED_KEY, lettersOwed);
  kept.Keep(saved.Write());
}

void ZVTLevelProgress::LoadFromJSON() {
  kept.Resume([this](const Json& saved) {
    if (saved[PLAYER_LEVEL_KEY].Int() != App::Player()->level() ||
        saved[LEVEL_CODE_KEY].Text() != levelCode)
      return false;
    for (const Json& tile : saved[GRID_TILES_KEY]) gridTiles.push_back(tile.Text());
    for (const Json& line : saved[WORD_REGION_LETTERS_KEY])
      wordRegionLetters.push_back(line.Text());
    if (const auto counts = Json::Parse(saved[TRACKING_LEVEL_COMPLETE_KEY].Text()))
      trackingLevelComplete.Load(*counts);
    lettersOwed = std::max(saved[LETTERS_OWED_KEY].Int(), 0);
    return true;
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
