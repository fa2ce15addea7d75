/*
 * Loads the predefined levels and the word lists, keeps them in memory and answers questions about
 * them. Both kinds of data take two steps: BeginCurve or BeginLists finds the text and starts a
 * future that parses it, then GetLevelCurve or lists() waits for that future, moves the result
 * into its member and serves later calls from there. Until that second step curves_ and lists_ may
 * still be empty, so read them through those two methods. AllKnownWords joins both sources and
 * keeps the result until BeginLists starts over for another language.
 */
#include "words/levels/LXZDataParser.h"

#include "app/App.h"
#include "app/LevelGenerator.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/timing/AsyncExecution.h"
#include "common/resources/WGResources.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"
#include "words/levels/ReadAhead.h"
#include "words/levels/Vocabulary.h"

#include <set>
#include <utility>

using GameNames = WordGames::GameNames;

DESCRIBE(LXZDataParser, Component) {}

static const LevelGenerator::Entry dataParserRegistered(
    kWordGames, {
                    .version = LXZDataParser::LEVEL_GEN_VERSION,
                    .bringUp = [] { LXZDataParser::Instance(); },
                    .initialized = [] { return LXZDataParser::InstanceExists(); },
                });

static constexpr int kLongestWord = 12;

// ---- its data ----

void LXZDataParser::OnCreated() {
  object()->Survive();
  Initialize();
}

void LXZDataParser::Initialize() {
  BeginCurve(GameLevel::CurrentLanguage(), App::Player()->playerBucket);
  // The first screen needs no lists. Who asks sooner has them at once.
  AsyncExecution::Instance()->Async({this, &LXZDataParser::BeginLists}, 1);
  // The flag and the version are set before the event is raised, so a handler that asks
  // HasInitialized() gets true.
  initialized_ = true;
  ZareRir::CurrentlyLoadedLevelGenVersion = LEVEL_GEN_VERSION;
  OnLXZDataParseInit();
}

void LXZDataParser::ReInitialize() {
  if (!std::exchange(initialized_, false)) return;
  // The futures go first because their keys are addresses of the curves that the next line
  // destroys.
  comingLevels_.clear();
  curves_.clear();
  // This also blanks lists_.Language, which makes the next BeginLists read the files again even
  // when the language is the same.
  lists_ = {};
  Initialize();
}

// ---- predefined levels ----

static std::string PlayerBucket() {
  return App::Player()->playerBucket;
}

std::string LXZDataParser::GetLevelCurveSubPath(std::string_view language,
                                                std::string_view bucket) {
  switch (App::Game()) {
    case GameNames::Lexomire:
    case GameNames::Pocketril:
    case GameNames::Emberlin:
    case GameNames::Keelspar:
    case GameNames::Savorleaf:
    case GameNames::Groveline:
      break;
    default:
      return std::string(language);
  }
  // Only English has levels of its own for each group of players.
  const bool own = language == "en" && bucket != "A";
  // For these games "en" with bucket "B" gives "android/en_B", "en" with "A" gives "android/en",
  // and "fr" with "B" gives "android/fr".
  return Concat("android/", language, own ? "_" : "", own ? bucket : "");
}

// Keeps one entry for each pair of language and bucket, also when its file is missing, so a file
// is looked for once. Growing a deque at its end leaves the earlier entries in place, which the
// returned references and the keys of comingLevels_ depend on.
LevelCurve& LXZDataParser::BeginCurve(std::string_view language, std::string_view bucket) {
  for (LevelCurve& curve : curves_)
    if (curve.Language == language && curve.Bucket == bucket) return curve;

  LevelCurve& curve = curves_.emplace_back();  // empty, it says that there is no such file
  curve.Language = language;
  curve.Bucket = bucket;
  const std::string path =
      Concat("Levels/", GetLevelCurveSubPath(language, bucket), "/Flattened_Levels");
  if (auto text = WGResources::Find<std::string>(path)) {
    const auto parse = [](const std::string& file, const std::string& language) {
      return LevelCurve::ParseFlatLevels(Json::Parse(file).value_or(Json()), language);
    };
    comingLevels_[&curve] = ReadAhead(parse, std::move(*text), curve.Language);
  }
  return curve;
}

const LevelCurve* LXZDataParser::GetLevelCurve(std::string_view language, std::string_view bucket) {
  LevelCurve& curve = BeginCurve(language, bucket);
  // Taking the future out of the map ensures that get(), which may be called once, is not
  // repeated. It blocks until the parsing is done; later calls find no future and use the stored
  // levels.
  if (const auto coming = comingLevels_.extract(&curve)) curve.Levels = coming.mapped().get();
  return curve.Levels.empty() ? nullptr : &curve;
}

static const LevelCurve::GameLevels kNoLevels;

const LXZDataParser::GameLevels& LXZDataParser::GetLevels(std::string_view language,
                                                          std::string_view bucket) {
  if (const LevelCurve* curve = GetLevelCurve(language, bucket)) return curve->Levels;
  Log::Info("Could not find chapter data for language ", language, " bucket ", bucket);
  // The second call passes "A", so the fallback goes one step deep at most. English has no
  // fallback and gets the empty list.
  return language != "en" && bucket != "A" ? GetLevels(language, "A") : kNoLevels;
}

const LXZDataParser::GameLevels& LXZDataParser::CurrentLevelCurveGameLevels() {
  return GetLevels(GameLevel::CurrentLanguage(), PlayerBucket());
}

const LXZDataParser::GameLevels& LXZDataParser::GetFeatureLevelCurve(std::string_view bucket) {
  const std::string language = GameLevel::CurrentLanguage();
  if (const LevelCurve* curve = GetLevelCurve(language, bucket)) return curve->Levels;
  Log::Info("Could not find feature level curve for language ", language, " bucket ", bucket);
  return kNoLevels;
}

int LXZDataParser::MaxPredefinedLevels() {
  return static_cast<int>(CurrentLevelCurveGameLevels().size());
}

LevelDefinition LXZDataParser::TranslateLevel(int playerLevel) {
  if (playerLevel < 1) playerLevel = App::Player()->level();
  // Counts from zero after the last predefined level. With 2000 of those, level 2025 gives beyond
  // = 24, thus chapter 103 + 24 / 20 + 1 = 105 and place 24 % 20 + 1 = 5 in it.
  const int beyond = playerLevel - MaxPredefinedLevels() - 1;
  if (GameLevel::CurrentLanguage() != "en" || beyond < 0) return {};
  return {.Chapter = builtInChapters + beyond / levelsPerChapter + 1,
          .Level = playerLevel,
          .ChapterLevel = beyond % levelsPerChapter + 1};
}

// ---- words ----

// The English lists belong to the games, or to one of their groups of players; those of other
// languages serve all of them.
static std::optional<std::string> ReadWords(std::string_view language, std::string_view list) {
  if (language != "en") return Resources::Text(Concat("words/lists/", language, "/lists/", list));
  // A list of the player's own group wins over the shared one of the same name:
  // "WordGroups/B/CommonWords/5" is tried before "CommonWords/5".
  if (auto own = WGResources::Find<std::string>(Concat("WordGroups/", PlayerBucket(), "/", list)))
    return own;
  return WGResources::Find<std::string>(list);
}

void LXZDataParser::BeginLists() {
  const std::string language = GameLevel::CurrentLanguage();
  if (lists_.Language == language) return;
  // The language is noted at once, while the words are still on their way, so that a second call
  // does not start the same work again.
  lists_ = {.Language = language};
  allKnownWords_.clear();

  using Class = WordsByLength WordLists::*;
  const std::pair<std::string_view, Class> classes[] = {
      {"CommonWords/", &WordLists::CommonWordsByLength},
      {"UncommonWords/", &WordLists::UncommonWordsByLength},
      {"RareWords/", &WordLists::RareWordsByLength},
  };
  std::vector<std::tuple<Class, int, std::string>> files;
  for (const auto& [folder, words] : classes)
    for (int length = 2; length <= kLongestWord; ++length)
      if (auto text = ReadWords(language, Concat(folder, length)))
        files.emplace_back(words, length, std::move(*text));
  // The common lists are read first, so when the first file is of another class there are no
  // common words of any length.
  if (files.empty() || std::get<Class>(files.front()) != &WordLists::CommonWordsByLength)
    Log::Error("There are no words for ", language);
  comingLists_ = ReadAhead([language, files = std::move(files)] {
    WordLists lists{.Language = language};
    for (const auto& [words, length, text] : files) AddWordList(lists.*words, length, text);
    return lists;
  });
  Vocabulary::Of(language).accepted();  // read now rather than between two levels
}

const LXZDataParser::WordLists& LXZDataParser::lists() {
  BeginLists();
  // After get() the future is no longer valid, so the result is moved over once and later calls
  // skip this line.
  if (comingLists_.valid()) lists_ = comingLists_.get();
  return lists_;
}

bool LXZDataParser::IsWordUncommon(std::string_view word) {
  const std::string plain = Replace(word, "|", "");
  for (const auto& [length, words] : lists().UncommonWordsByLength)
    if (Holds(words, plain)) return true;
  return false;
}

const WordsByLength& LXZDataParser::AllKnownWords() {
  // Must come before the check below: when the language has changed, this call clears
  // allKnownWords_, which would otherwise still hold the words of the old one.
  const WordLists& words = lists();
  if (!allKnownWords_.empty()) return allKnownWords_;
  // The set drops answers that are also common words or occur in several levels, so each word is
  // counted once.
  std::set<std::string> answers;
  for (const auto& level : CurrentLevelCurveGameLevels())
    for (std::string& answer : GameLevel::GetWords(level->answers))
      answers.insert(std::move(answer));
  for (const auto& [length, common] : words.CommonWordsByLength)
    answers.insert(common.begin(), common.end());
  for (const std::string& word : answers)
    allKnownWords_[static_cast<int>(LetterCount(word))].push_back(word);
  return allKnownWords_;
}

int LXZDataParser::GetAllPossibleWordsCount() {
  size_t count = 0;
  for (const auto& [length, words] : AllKnownWords()) count += words.size();
  return static_cast<int>(count);
}

int LXZDataParser::GetPossibleWordsCount(int numLetters) {
  const auto words = AllKnownWords().find(numLetters);
  return words == AllKnownWords().end() ? 0 : static_cast<int>(words->second.size());
}
