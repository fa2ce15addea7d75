/*
 * Loads the shipped chapters and looks them up by chapter or by level. Loading first renews the
 * copies on disk if their version stamp is not the app's, then fills the memory from them, with
 * the shipped text standing in wherever no usable copy exists. Copies and originals are matched by
 * file name, so Shipped() and Copies() have to use the same keys. Take() puts each parsed chapter
 * in the tutorial's place or in the list that the lookups search.
 */
#include "games/blocks/levelfile/TKQDataParser.h"

#include "app/App.h"
#include "app/player/Prefs.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "platform/DeviceIdPlugin.h"

#include <map>

namespace Tessarock {

using CopyTexts = std::map<std::string, std::string>;  // by the name of the copy

DESCRIBE(TKQDataParser, Component) {}

// A folder of their own, where no other text can get between them. Empty when nothing is kept.
static std::string Folder() {
  const std::string data = Options::current().gameData();
  return data.empty() ? data : data + "/chapters/";
}

static CopyTexts Shipped() {
  CopyTexts texts;
  for (const std::string_view ending : {".json", ".txt"})
    for (const std::string& path : Resources::List(Concat("game/", App::Game(), "/Levels"), ending))
      texts[path.substr(path.rfind('/') + 1) + ".txt"] = Resources::Text(path).value_or("");
  return texts;
}

static CopyTexts Copies() {
  CopyTexts texts;
  if (Folder().empty()) return texts;
  // A copy that can't be read becomes empty text, which Take() refuses, so its original is used.
  for (const std::string& name : Files::List(Folder()))
    if (name.ends_with(".txt")) texts[name] = Files::Read(Folder() + name).value_or("");
  return texts;
}

static bool CopiesAreCurrent() {
  return Prefs::HasKey(TKQDataParser::PP_HasSynched) &&
         Prefs::GetString(TKQDataParser::PP_HasSynched) == DeviceIdPlugin::GetClientVersion();
}

void TKQDataParser::Initialize() {
  // OnCreated() and the level manager both call this. The flag is set before loading, so a second
  // call does nothing.
  if (std::exchange(isInitialized, true)) return;
  LoadData();
  object()->Survive();
}

void TKQDataParser::LoadData() {
  LoadFromResources();
  LoadDataIntoMemory();
}

void TKQDataParser::LoadFromResources() {
  if (CopiesAreCurrent() || Folder().empty() || !Files::MakeFolder(Folder())) return;
  // Old copies go first, or a chapter that this version no longer has would still be loaded.
  for (const auto& [name, text] : Copies()) Files::Remove(Folder() + name);
  for (const auto& [name, text] : Shipped())
    if (!Files::Write(Folder() + name, text)) return;
  // Stamped only after every write has succeeded. A failure halfway leaves the old stamp, so this
  // run reads the shipped texts and the next start copies again.
  Prefs::SetString(PP_HasSynched, DeviceIdPlugin::GetClientVersion());
}

// A copy that is missing or damaged would leave a gap among the levels, so its original stands in.
void TKQDataParser::LoadDataIntoMemory() {
  totalPredefinedLevels = 0;
  CopyTexts originals = Shipped();
  if (CopiesAreCurrent())
    for (const auto& [name, text] : Copies())
      if (Take(name, text)) originals.erase(name);
  for (const auto& [name, text] : originals) Take(name, text);
}

bool TKQDataParser::Take(std::string_view file, std::string_view text) {
  const std::optional<ChapterRef> chapter = ChapterRef::Parse(text);
  if (!chapter) {
    Log::Error("Not a chapter, skipped: ", file);
    return false;
  }
  if (chapter->chapterId < 1) {
    tutorialChapter = chapter;
    return true;
  }
  // A chapter whose id is known replaces the earlier one, so loading twice doesn't inflate the
  // chapter count.
  const auto known =
      std::ranges::find(chaptersReference, chapter->chapterId, &ChapterRef::chapterId);
  (known == chaptersReference.end() ? chaptersReference.emplace_back() : *known) = *chapter;
  // This is the highest level id, not a sum: chapters that end at 10 and 20 give 20 in either
  // order.
  totalPredefinedLevels = std::max(totalPredefinedLevels, chapter->LastLevel().levelId);
  return true;
}

const ChapterRef* TKQDataParser::GetPredefinedChapterFromChapterId(int chapterId) const {
  const auto found = std::ranges::find(chaptersReference, chapterId, &ChapterRef::chapterId);
  return found == chaptersReference.end() ? nullptr : &*found;
}

const ChapterRef* TKQDataParser::GetPredefinedChapterDataFromLevel(int levelId) const {
  for (const ChapterRef& chapter : chaptersReference)
    if (std::ranges::count(chapter.levels, levelId, &LevelRef::levelId) > 0) return &chapter;
  return nullptr;
}

}  // namespace Tessarock
