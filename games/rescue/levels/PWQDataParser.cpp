/*
 * Yields the record of a level ready to play: one looked up in a chapter file, or a generated
 * layout tried out by the solver, and in both cases with its letters dealt at the end. A look-up
 * first settles which hundred and which bucket are wanted, then copies shipped files, parses one
 * of them and keeps its levels in chapterData under the chapter's own number. When nothing can be
 * read, the map stays empty and GetLevelData falls back to the generator.
 */
#include "games/rescue/levels/PWQDataParser.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/levels/LetterGetter.h"
#include "games/rescue/levels/LevelSolver.h"
#include "games/rescue/player/PWQGameEcon.h"

namespace Pawlexa {

DESCRIBE(PWQDataParser, Component) {}
static const ResetWith resetDataParser(LetterGetter::Reset);

LevelBounds EconomyBounds() {
  const PWQGameEcon& econ = *PWQGameEcon::Instance();
  return {econ.levelColumnCountMin, econ.levelColumnCountMax, econ.columnHeightMin,
          econ.columnHeightMax,     econ.petsInPlayMin,       econ.petsInPlayMax,
          econ.additionalPetsMin,   econ.additionalPetsMax,   econ.forcedSymmetryPercentage,
          econ.minimumUsableTiles,  econ.tileChanceNormal,    econ.tileChanceCrate,
          econ.tileChanceBalloon,   econ.tileChanceSpiderweb};
}

static constexpr int kDeals = 8, kMostLayouts = 20;
static constexpr std::string_view kShippedFolder = "game/Pawlexa/Levels";

// Empty on a device that keeps nothing.
static std::string Folder() {
  return Options::current().gameData();
}

static std::string PathOf(std::string_view name) {
  return Concat(Folder(), "/", name, ".txt");
}

// The same on every machine and in every version.
static std::string Digest(std::string_view text) {
  // Unsigned arithmetic wraps the same everywhere. The digests kept in Prefs were made with this
  // formula, so after a change to it an untouched copy would pass for an edited one and miss its
  // update.
  uint64_t digest = 0xcbf29ce484222325;
  for (const unsigned char byte : text) digest = (digest ^ byte) * 0x100000001b3;
  return ToText(digest);
}

// Each copy is noted with its digest. So an update replaces it, unless it has been edited since.
void PWQDataParser::CopyShippedFiles() const {
  if (Folder().empty() || !Files::MakeFolder(Folder())) return;
  bool changed = false, failed = false;
  for (const std::string& resource : Resources::List(kShippedFolder, ".txt")) {
    const std::string name = resource.substr(resource.rfind('/') + 1);
    if (!name.starts_with(Concat("Chapter", file_))) continue;
    const std::string key = Concat(PP_SAVED, "_", name), copied = Prefs::GetString(key);
    const std::string text = Resources::Text(resource).value_or("");
    const std::optional<std::string> present = Files::Read(PathOf(name));
    if (present && Prefs::HasKey(PP_SAVED)) {
      // A file counts as edited only while it still parses; a broken one is written anew. Before
      // PP_SAVED is set, this test is skipped and whatever lies there is overwritten.
      const bool edited = Digest(*present) != copied && Json::Parse(*present);
      if (edited || *present == text) continue;
    }
    if (!Files::Write(PathOf(name), text)) {
      failed = true;
      continue;
    }
    // Noted after the write has succeeded. The other way round, a failed write would leave the old
    // file beside a new digest, and it would look edited from then on.
    Prefs::SetString(key, Digest(text));
    changed = true;
  }
  if (failed || (!changed && Prefs::HasKey(PP_SAVED))) return;
  Prefs::SetInt(PP_SAVED, 1);
}

void PWQDataParser::Init(bool forceInit) {
  // The exchange stands first so that a forced load also sets initd; otherwise the plain Init of
  // OnStart could load a second time.
  if (!std::exchange(initd, true) || forceInit) LoadAllData();
}

void PWQDataParser::LoadAllData() {
  CopyShippedFiles();
  chapterData.clear();
  predefinedLevelBucket = ToUpper(App::Player()->playerBucket);
  std::string own = Concat("Chapter", file_), other = file_ == 0 ? "Chapter0_b" : own;
  // In bucket B, level 7 comes from Chapter0_b, with Chapter0 as the alternate. For the later
  // hundreds both names are equal, so the swap changes nothing.
  if (predefinedLevelBucket == "B") std::swap(own, other);

  std::optional<std::string> text = Files::Read(loadedFile_ = PathOf(own));
  // With a full disk there is no copy.
  if (!text) text = Resources::Text(Concat(kShippedFolder, "/", own));
  if (!text) {
    Log::Error("PWQDataParser: Could not find: ", loadedFile_, ". Trying alternate.");
    text = Files::Read(loadedFile_ = PathOf(other));
  }
  if (!text) return Log::Error("PWQDataParser: Could not find: ", loadedFile_, " either.");

  const Json chapter = Json::Parse(*text).value_or(Json());
  if (chapter.Has(CHAPTER_NUM_ID_KEY) && chapter[LEVEL_ID_KEY].IsArray())
    chapterData[chapter[CHAPTER_NUM_ID_KEY].Int()] = chapter[LEVEL_ID_KEY];
}

static const Json* Find(const Json& levels, int level) {
  for (const Json& entry : levels)
    if (entry[PWQDataParser::LEVEL_ID_KEY].Int(-1) == level) return &entry;
  return nullptr;
}

int PWQDataParser::GetChapterForPlayerLevel(int level) {
  // Level 100 gives 99 / 100 = 0 and level 101 gives 1, while numbers outside 1 to 300 take file
  // 0. A change of hundred or of bucket forces a reload.
  const int file = level > 0 && level <= PREDETERMINED_LEVELS ? (level - 1) / kLevelsAFile : 0;
  const bool isOther = std::exchange(file_, file) != file;
  Init(isOther || predefinedLevelBucket != ToUpper(App::Player()->playerBucket));
  for (const auto& [number, levels] : chapterData)
    if (Find(levels, level)) return number;
  return 0;
}

Json PWQDataParser::getLevelChapterData(int level) {
  const auto chapter = chapterData.find(GetChapterForPlayerLevel(level));
  return chapter == chapterData.end() ? Json::EmptyArray() : chapter->second;
}

std::string PWQDataParser::GetChapterFilePath(int chapter) const {
  return chapterData.contains(chapter) ? loadedFile_ : PathOf(Concat("Chapter", chapter));
}

void PWQDataParser::StoreChapter(int chapter, const Json& file) {
  // If the write fails, the levels in memory stay as they were. With no data folder the change
  // lasts until the next load.
  if (Folder().empty() || Files::Write(GetChapterFilePath(chapter), file.Write()))
    chapterData[chapter] = file[LEVEL_ID_KEY];
}

std::shared_ptr<PWQLevelData> PWQDataParser::GetPredefinedLevel(int level) {
  const Json levels = getLevelChapterData(level);
  if (const Json* const entry = Find(levels, level)) return std::make_shared<PWQLevelData>(*entry);
  Log::Error("Error retrieving predefined level ", level, " data.");
  return nullptr;
}

// Short common words win it in every deal, as they do the written ones.
static bool IsFair(const PWQLevelData& level) {
  const LevelSolver solver(ShippedWords(), 5);
  for (int deal = 0; deal < kDeals; ++deal)
    if (solver.Play(level, false) != LevelSolver::Outcome::Won) return false;
  return true;
}

static PWQLevelData GeneratedLevel(int level) {
  PWQLevelData made = PWQLevelData::CreateRandom(level);
  // At most 19 layouts are tested, each by up to 8 deals; the 20th is taken without a test, so
  // that the search ends.
  for (int draws = 1; draws < kMostLayouts && !IsFair(made); ++draws)
    made = PWQLevelData::CreateRandom(level);
  return made;
}

std::shared_ptr<PWQLevelData> PWQDataParser::GetLevelData(int level) {
  auto data = level <= PREDETERMINED_LEVELS ? GetPredefinedLevel(level) : nullptr;
  if (!data) data = std::make_shared<PWQLevelData>(GeneratedLevel(level));
  data->InitializeLetterData(PWQGameUIController::UseEasyLetters());
  return data;
}

}  // namespace Pawlexa
