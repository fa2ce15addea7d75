// How LXZDataParser makes levels from its word lists.
#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/Lists.h"
#include "words/levels/Vocabulary.h"
#include "words/levels/WordLevelEcon.h"
#include "words/levels/curve/PlayerVars.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_set>

using Words = LXZDataParser::Words;

bool& LXZDataParser::QAHACK_NoExtraRequired = PerWorld(false);
std::string& LXZDataParser::QAHACK_SetDesiredLevelGenWord = PerWorld();
std::string& LXZDataParser::debug_lastReqDetermination = PerWorld("n/a");
std::string& LXZDataParser::debug_lastReqResult = PerWorld("n/a");

static constexpr int kLargestGrid = 12;
static constexpr int kLevelLayoutTries = 100;  // some milliseconds for the largest levels
static constexpr int kFewestAnswers = 6;
static constexpr int kFewestChallengingAnswers = 5;
// Poor word lists may hold nothing better than what was found by then.
static constexpr int kMostLevelTries = 100;

static bool HasGrid() {
  return Gameplay().AnswersCross();
}

// A missing length yields a static empty list, so callers may keep the reference in either case.
static const Words& OfLength(const WordsByLength& lists, int length) {
  static const Words none;
  const auto found = lists.find(length);
  return found == lists.end() ? none : found->second;
}

// ---- a level from its base word ----

LXZDataParser::NewLevel LXZDataParser::BuildLevelBasedOnWord(
    const BuildLevelBasedOnWordParams& params) {
  // The base word may come with or without "|" between its letters. The order of the steps below
  // matters: word removal shortens the answers, the extra required words are then chosen from what
  // is left over, and the grid is laid out last because it needs the final answers.
  const std::string base = Replace(params.levelWord, "|", "");
  const int length = static_cast<int>(LetterCount(base));
  if (length == 0) return nullptr;
  const LetterSupply wheel(base);
  // A negative minimum in the params means that the usual one applies.
  const auto find = [&](const WordsByLength& words, int shortest, int usual, int longest) {
    return wheel.Find(words, shortest < 0 ? usual : shortest, longest);
  };
  // A wheel of five letters takes common words of 3 to 5 letters, a wheel of four takes those of 2
  // to 4.
  const Words common = find(lists().CommonWordsByLength, params.common_minRequiredWordLength,
                            length > 4 ? 3 : 2, length);
  const Words uncommon =
      find(lists().UncommonWordsByLength, params.uncommon_minRequiredWordLength, 3, length);
  // Without a limit in the params rare words have up to 6 letters, and no more than the wheel has:
  // 5 for a base of five, 6 for a base of eight.
  const int longestRare = params.rare_maxRequiredWordLength;
  const Words rare = find(lists().RareWordsByLength, params.rare_minRequiredWordLength, 3,
                          std::min(length, longestRare < 0 ? 6 : longestRare));

  const auto level = std::make_shared<GameLevel>();
  level->word = Join(Letters(base), "|");
  level->SetLevelName(base);
  level->language = GameLevel::CurrentLanguage();
  level->isChallengingLevel = params.isChallengingLevel;

  Words answers = common;
  if (params.includeUncommonAsRequiredWords)
    for (const std::string& word : uncommon)
      if (!Contains(Join(answers, "|"), word)) answers.push_back(word);
  // The base word may come from the uncommon or rare lists, in which case the common words do not
  // include it.
  if (!Holds(answers, base)) answers.push_back(base);
  level->answers = Join(answers, "|");
  level->extraWords = Join(uncommon, "|");

  if (params.runWordRemoval) {
    const WordLevelEcon& econ = WordLevelEcon::Get();
    const int most = params.amountRequired < 0 ? econ.remLevelWordMax : params.amountRequired;
    if (params.includeUncommonAsRequiredWords)
      level->WordRemovalWithUncommonWords(most, econ.remWordRemovalPercentage, rare, uncommon);
    else
      level->WordRemoval(most, econ.remWordRemovalPercentage, rare);
  }

  // Extra required words come from the common words that are not answers in games with a grid, and
  // from the uncommon ones elsewhere. The answers are read again first because the removal above
  // may have changed them.
  Words candidates = HasGrid() ? common : uncommon;
  answers = GameLevel::GetWords(level->answers);
  std::erase_if(candidates, [&](const std::string& word) { return Holds(answers, word); });
  level->availExtraReq = Join(candidates, "|");
  // Needs answers, extraWords and availExtraReq to be set, since it reads the three of them and
  // rewrites the first two.
  if (params.calculateAvailableExtraRequired)
    CalculateExtraRequiredWords(*level, params.requiredExtraWords);

  // With a grid, a level that asks for an extra word but found no candidate counts as failed, just
  // like one whose grid cannot be made.
  const bool lacksExtraWord = level->extraWordsNeeded > 0 && level->extraRequiredWords.empty();
  if (HasGrid() && (lacksExtraWord || !GenerateNewGrid(*level, kLevelLayoutTries))) {
    Log::Info("No crossword can be made of ", base, ": ", level->answers);
    // BuildLevelOfWordLength sets ignoreRetries for its own builds, so the two methods do not call
    // each other without end.
    return params.ignoreRetries ? nullptr : BuildLevelOfWordLength(length);
  }

  // Read from the level again, because the steps above moved words between its lists.
  Words extraWords = GameLevel::GetWords(level->extraWords);
  Append(extraWords, rare);
  answers = GameLevel::GetWords(level->answers);
  // No true word is wrong, whatever lengths the level was made with.
  for (std::string& word : Vocabulary::Of(level->language).SpelledBy(base, 3))
    if (!Holds(answers, word) && !Holds(answers, "*" + word)) extraWords.push_back(std::move(word));
  std::erase(extraWords, base);
  DropRepeated(extraWords);
  level->extraWords = Join(extraWords, "|");
  // The starred words count too, and the callers compare this number when they choose the best of
  // several levels.
  level->actualWordCount = static_cast<int>(answers.size());
  Append(candidates, answers);
  level->challengeWord = Random().Pick(candidates);
  if (CompanyDevices::CompanyDevice()) {
    level->commonW = common;
    level->uncommonW = uncommon;
    level->rareW = rare;
  }
  return level;
}

// ---- extra words that a level asks for ----

// How many the player's current level asks for.
static int RequiredExtraWords() {
  std::string& why = LXZDataParser::debug_lastReqDetermination;
  if (PlayerHooks::Get().playingDailyChallenge()) {
    why = "playing challenge";
    return 0;
  }
  const GameEcon& econ = *App::getGameEcon();
  const int chapter = Prefs::currentChapter(), place = Prefs::currentLevel();
  if (chapter < econ.extraReqBeginningChapter) {
    why = Concat("chapter (", chapter, ") <= ", econ.extraReqBeginningChapter);
    return 0;
  }
  MainController* const flow = MainController::instance();
  if (!flow) return 0;
  const std::vector<int> chosen = flow->GetExtraWordLevels();
  const bool asks = Holds(chosen, place);
  why = Concat("chosen lvls:[", Join(chosen, ","), "] vs current: ", place, "\n",
               asks ? "lvl was chosen!" : "lvl not chosen");
  if (!asks) return 0;
  // With a grid the level asks for a single word whatever the economy data says.
  return HasGrid() ? 1 : econ.extraReqQuantityPerLevel;
}

void LXZDataParser::CalculateExtraRequiredWords(GameLevel& level, int requiredExtraWords) {
  // The larger demand wins: a challenging level passes 1 and so asks for a word even where the
  // player's current level would not.
  int wanted = std::max(requiredExtraWords, RequiredExtraWords());
  if (wanted < 1) return;

  const GameEcon& econ = *App::getGameEcon();
  const int sincePurchase = App::Player()->properties->LevelsPlayedPostPurchase;
  // Both ends of the range belong to it. The purchase adds a word only to levels that already ask
  // for one, since the others have returned above.
  ExtraRequiredWordsPostPurchase = sincePurchase >= econ.extraReqPostPurchaseMin &&
                                   sincePurchase <= econ.extraReqPostPurchaseMax;
  if (ExtraRequiredWordsPostPurchase) {
    ++wanted;
    debug_lastReqDetermination += " : post purchase extra";
    debug_lastReqResult = ToText(wanted);
  }
  if (QAHACK_NoExtraRequired) {
    wanted = 0;
    debug_lastReqDetermination = "qa hack no extra";
  }
  if (!MetaGame().supportExtraRequiredWords()) {
    wanted = 0;
    debug_lastReqDetermination = "extra required words not supported";
  }
  // Stays at the number wanted even if fewer candidates exist, which is how BuildLevelBasedOnWord
  // notices that a grid level lacks its word.
  level.extraWordsNeeded = wanted;

  // Shuffling before the cut makes the choice random. With 2 wanted and 5 available the first two
  // are kept; with 1 available that one is.
  Words chosen = GameLevel::GetShuffledWords(level.availExtraReq);
  if (static_cast<int>(chosen.size()) > wanted) chosen.resize(static_cast<size_t>(wanted));
  Words answers = GameLevel::GetWords(level.answers);
  for (const std::string& word : chosen) {
    level.extraRequiredWords += word + "|";
    answers.push_back("*" + word);
  }
  // With nothing chosen, a game without a grid marks one of the ordinary answers instead, changed
  // in place within the list. A grid level gets no such mark.
  if (chosen.empty() && !HasGrid()) Random().Pick(answers).insert(0, "*");
  level.answers = Join(answers, "|");

  Words extraWords = GameLevel::GetWords(level.extraWords);
  // A chosen word is an answer from now on and must not be accepted as an extra word as well.
  std::erase_if(extraWords, [&](const std::string& word) { return Holds(chosen, word); });
  level.extraWords = Join(extraWords, "|");
}

// ---- the crossword grid ----

bool LXZDataParser::GenerateNewGrid(GameLevel& level, int triesBeforeEasier) {
  // The plain answers go onto the grid, while the starred ones are set aside and placed next to
  // it. When this returns false, level.answers has been rewritten without the starred words, so
  // the caller should drop the level, as BuildLevelBasedOnWord does.
  Words answers = GameLevel::GetWords(level.answers);
  const auto firstStarred = std::stable_partition(
      answers.begin(), answers.end(), [](const auto& a) { return !a.starts_with('*'); });
  const Words starred(firstStarred, answers.end());
  answers.erase(firstStarred, answers.end());

  while (!generator_.GenerateLargest(answers, kLargestGrid, kLargestGrid,
                                     {.runs = triesBeforeEasier})) {
    const size_t before = answers.size();
    level.answers = Join(answers, "|");
    // Asks for at least one answer fewer after each failure. If the count stays the same another
    // round would change nothing, so the loop gives up.
    level.WordRemoval(static_cast<int>(before) - 1, 0);
    answers = GameLevel::GetWords(level.answers);
    if (answers.size() == before) return false;
  }

  const Crossword& board = generator_.GetBoard();
  Words places;
  for (const std::string& answer : answers) {
    const WordTuple& place = board.WordTuples.at(answer);
    // The row comes before the column. The entries of coords follow the order of the answers, so
    // the two lists must grow in step.
    places.push_back(Concat(place.y, ",", place.x, ",", place.dir));
  }
  // Each starred word stands beside the grid, in a column of its own after an empty one.
  int rows = board.Height(), columns = board.Width();
  // Beside a board 7 columns wide, the first starred word stands in column 8 and the width becomes
  // 9; a second one stands in column 10 and the width becomes 11. The star is not a cell, hence
  // the 1 taken off the letter count: "*LEMON" needs 5 rows.
  for (const std::string& answer : starred) {
    places.push_back(Concat("0,", columns + 1, ",", int{WordTuple::kDown}));
    rows = std::max(rows, static_cast<int>(LetterCount(answer)) - 1);
    columns += 2;
  }
  Append(answers, starred);
  level.answers = Join(answers, "|");
  level.coords = Join(places, "|");
  level.gridSize = Concat(rows, "|", columns);
  return true;
}

// ---- the choice of the base word ----

int LXZDataParser::NearestLength(int length) {
  // Zero stands for "none yet", so the first length that has words is taken whatever its distance.
  // With words of 5 and 8 letters, asking for 7 gives 8. On a tie the length met first stays.
  int nearest = 0;
  for (const auto& [letters, words] : lists().CommonWordsByLength)
    if (!words.empty() && (nearest == 0 || std::abs(letters - length) < std::abs(nearest - length)))
      nearest = letters;
  return nearest;
}

static Words NotPlayed(const Words& words) {
  const Words& known = PlayerVars::Get().playedWords();
  // The set holds views into the played words, so that list must not change while the set is in
  // use.
  const std::unordered_set<std::string_view> played(known.begin(), known.end());
  Words left;
  std::ranges::copy_if(words, std::back_inserter(left),
                       [&](const std::string& word) { return !played.contains(word); });
  return left;
}

// When all were played, they start over.
Words LXZDataParser::BaseWordsNotPlayed(int length) {
  // Uncommon words get their turn once each common word of this length was played. When both lists
  // are used up, the history of this length is forgotten and the full common list is returned.
  for (const WordsByLength* words : {&lists().CommonWordsByLength, &lists().UncommonWordsByLength})
    if (Words left = NotPlayed(OfLength(*words, length)); !left.empty()) return left;
  PlayerVars::Get().ForgetPlayedOfLength(static_cast<size_t>(length));
  return OfLength(lists().CommonWordsByLength, length);
}

// On test devices the next base word can be set by hand.
static std::string WheelSetByHand() {
  if (!CompanyDevices::CompanyDevice()) return "";
  const std::string word = ToUpper(LXZDataParser::QAHACK_SetDesiredLevelGenWord);
  const size_t letters = LetterCount(word);
  // Words outside 5 to 9 letters are ignored, and the base word is then chosen as usual.
  return letters >= 5 && letters <= 9 ? word : "";
}

LXZDataParser::NewLevel LXZDataParser::BuildDynamicLevel(const DynamicLevelBuildParams& params) {
  const std::string byHand = WheelSetByHand();
  const int length = NearestLength(byHand.empty() ? params.levelWordLength
                                                  : static_cast<int>(LetterCount(byHand)));
  if (length == 0) return nullptr;
  // Takes the word set by hand out of the history so that it can appear among the candidates. If
  // the lists do not have it, a random candidate is used instead.
  PlayerVars::Get().ForgetPlayed(byHand);
  const Words candidates = BaseWordsNotPlayed(length);

  BuildLevelBasedOnWordParams build;
  // Copies the part that both kinds of params share. It comes before the settings below, which
  // must hold whatever the caller passed.
  static_cast<LevelBuildParams&>(build) = params;
  build.runWordRemoval = true;
  build.ignoreRetries = true;
  NewLevel best;
  // Stops at the first level with enough answers, otherwise keeps the best of the tries: results
  // of 4, 5 and 7 answers end the loop at the third.
  for (int i = 0; i < kMostLevelTries && (!best || best->actualWordCount < kFewestAnswers); ++i) {
    build.levelWord = Holds(candidates, byHand) ? byHand : Random().Pick(candidates);
    const NewLevel level = BuildLevelBasedOnWord(build);
    if (level && (!best || level->actualWordCount > best->actualWordCount)) best = level;
  }
  return best;
}

LXZDataParser::NewLevel LXZDataParser::BuildLevelOfWordLength(int desiredLength) {
  const Words& words = OfLength(lists().CommonWordsByLength, NearestLength(desiredLength));
  if (words.empty()) return nullptr;
  BuildLevelBasedOnWordParams build;
  build.runWordRemoval = true;
  build.amountRequired = 18;
  build.includeUncommonAsRequiredWords = true;
  build.ignoreRetries = true;
  for (int i = 0; i < kMostLevelTries; ++i) {
    build.levelWord = Random().Pick(words);
    // A word already used in this session costs one of the tries. When they run out, the list of
    // used words is cleared, so the next call can choose from the full list again.
    if (Holds(usedWordThisSession_, build.levelWord)) continue;
    if (NewLevel level = BuildLevelBasedOnWord(build)) {
      usedWordThisSession_.push_back(build.levelWord);
      return level;
    }
  }
  usedWordThisSession_.clear();
  return nullptr;
}

LXZDataParser::NewLevel LXZDataParser::BuildChallengingLevelForNormalProgression(int retries) {
  BuildLevelBasedOnWordParams build;
  build.includeUncommonAsRequiredWords = true;
  build.runWordRemoval = true;
  build.isChallengingLevel = true;
  build.requiredExtraWords = 1;
  build.ignoreRetries = true;                  // an ordinary level would pay nothing
  std::unordered_set<std::string> predefined;  // which he may go back to
  for (const auto& level : CurrentLevelCurveGameLevels())
    predefined.insert(WheelOf(level->baseWord()));
  NewLevel level;
  for (int i = 0; i < kMostLevelTries; ++i) {
    // A shorter wheel would be easier than the levels that the player has turned down.
    const int length = NearestLength(Random().FromTo(6, 7));
    // A copy, because the uncommon words are appended to it and the shared list must stay as it
    // is.
    Words words = OfLength(lists().CommonWordsByLength, length);
    Append(words, OfLength(lists().UncommonWordsByLength, length));
    if (words.empty()) return nullptr;
    Words left = NotPlayed(words);
    std::erase_if(left, [&](const auto& word) { return predefined.contains(WheelOf(word)); });
    // If each word was played or belongs to a predefined level, the choice falls back to the full
    // list; the history is not cleared here.
    build.levelWord = Random().Pick(left.empty() ? words : left);
    const NewLevel made = BuildLevelBasedOnWord(build);
    if (!made) continue;
    level = made;
    // Only levels with too few answers raise the counter. Starting from 0, ten of them are passed
    // over and the eleventh is accepted. Words that gave no level at all count towards the outer
    // limit alone.
    if (level->actualWordCount >= kFewestChallengingAnswers || retries++ >= 10) break;
  }
  return level;
}

Words LXZDataParser::FindLargerWordContainingWord(std::string_view smallWord,
                                                  int desiredLevelLength) {
  Words larger;
  // The larger word must really be longer: a word of five letters finds nothing at length 5.
  if (static_cast<int>(LetterCount(smallWord)) >= desiredLevelLength) return larger;
  // Common words come first in the result, then uncommon and rare ones.
  // BuildLevelContainingWordOfLength tries them in this order and may stop early, so familiar
  // words are preferred.
  for (const WordsByLength* words :
       {&lists().CommonWordsByLength, &lists().UncommonWordsByLength, &lists().RareWordsByLength})
    for (const std::string& word : OfLength(*words, desiredLevelLength))
      if (LetterSupply(word).CanSpell(smallWord)) larger.push_back(word);
  return larger;
}

LXZDataParser::NewLevel LXZDataParser::BuildLevelContainingWordOfLength(std::string_view word,
                                                                        int desiredLength,
                                                                        int desiredAnswers,
                                                                        bool runWordRemoval,
                                                                        int lengthFlexibility) {
  BuildLevelBasedOnWordParams build;
  build.runWordRemoval = runWordRemoval;
  build.amountRequired = desiredAnswers;
  build.ignoreRetries = true;  // another wheel would not have the word
  NewLevel best;
  // The first round takes base words not played before, the second those that were. Within a round
  // the lengths rise: a desired length of 6 with a flexibility of 1 tries 6, then 7.
  for (const bool isPlayed : {false, true}) {
    for (int length = desiredLength; length <= desiredLength + lengthFlexibility; ++length) {
      for (const std::string& larger : FindLargerWordContainingWord(word, length)) {
        if (PlayerVars::Get().HasPlayed(larger) != isPlayed) continue;
        build.levelWord = larger;
        const NewLevel level = BuildLevelBasedOnWord(build);
        if (level && (!best || level->actualWordCount > best->actualWordCount)) best = level;
        // The first level with enough answers ends the search; until then the one with the most
        // answers is kept.
        if (best && best->actualWordCount >= desiredAnswers) return best;
      }
    }
    // A level from an unplayed word is kept even if it has fewer answers than desired, rather than
    // going back to played words.
    if (best) break;
  }
  return best;
}
