/*
 * Scores completed levels and remembers the words found. At its start, and again when server data
 * arrives, a player who has passed levels but has neither history nor score gets both, as soon as
 * level data can be read. Later each level is scored against the history and only then added to
 * it. The history is cached for one language at a time and stored in two parts: the full lists,
 * and a short list of recent words that is folded into them now and then. The server methods send
 * and fetch the same words.
 */
#include "features/wordiq/WordIQManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/GameInPlay.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Random.h"
#include "features/wordiq/WordIQEcon.h"
#include "features/wordiq/WordLists.h"
#include "net/JsonApiRequester.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/Lists.h"
#include "words/levels/WordLevelGen.h"

#include <cmath>

DESCRIBE(WordIQManager, Component) {
  // InitKestrelSingleton hands this method to the notification centre by its name, so the two must
  // be spelled alike.
  FUNCTIONS(OnServerDataReceived);
}
static const GameManager<WordIQManager> wordIQManager(kWordGames, "WordIQ", 60);

static constexpr std::string_view kHistoryKey = "wiq_hist", kFtuxKey = "word_iq_is_ftux_seen",
                                  kLatestKey = "wiq_latest";  // not yet in the history
static constexpr std::string_view kPath = "/api/word/word_iq/";

// By length, and by language.
static Json FoundOnEither(const Json& own, const Json& other) {
  // Starting from a copy of one side keeps the keys that the other side lacks; the loop then adds
  // or joins those that the other side has.
  Json all = own;
  for (const auto& [length, words] : other.Members())
    all.Set(length, JoinedSetting::AllOfBoth(own[length], words));
  return all;
}
static const JoinedSetting foundWords(kHistoryKey, FoundOnEither), bestScore("word_player_iq"),
    latestWords(kLatestKey, FoundOnEither);

static const WordIQEcon& Econ() {
  return WordIQEcon::Get();
}

static int Length(std::string_view word) {
  return static_cast<int>(LetterCount(word));
}

// ---- the first meeting with a player ----

void WordIQManager::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerDataReceived");
  // The second generator is ready from the moment it exists.
  if (Gameplay().UseNewLevelGen() || LXZDataParser::Instance()->HasInitialized())
    ManagePlayerData();
  else
    LXZDataParser::Instance()->OnLXZDataParseInit.Add(this, &WordIQManager::OnLevelsInitialized);
}

// History and score are saved together: with the score alone, the history would never be filled
// again, and all old words would be paid once more.
void WordIQManager::ManagePlayerData() {
  const int level = App::Player()->level();
  // A player on the first level has nothing to make up for and starts from the base score.
  // SetPlayerIQ saves nothing if the score is already there, so repeated calls cost no write.
  if (level <= 1) return SetPlayerIQ(BaseIQ());
  // This runs again with each arrival of server data. Either a known word or a score above the
  // base shows that the player is already provided for, and keeps an earned score from being
  // replaced.
  if (!WordHistory().empty() || PlayerIQ() > BaseIQ()) return;
  PopulateWordHistoryFromLevel(level);
  SaveWordHistory();
  SetPlayerIQ(CalculateCompensatedIQ(level));
}

static void Write(const WordIQManager::History& history, Json& into) {
  for (const auto& [length, words] : history)
    into.Set(GameInPlay::KeyInLanguage(ToText(length)), WordLists::ToJson(words));
}

void WordIQManager::PopulateWordHistoryFromLevel(int playerLevel) {
  // The loop stops before the player's own level, as that one is not completed yet: a player on
  // level 10 gets the answers of levels 1 to 9. Answers that several levels share enter the
  // history once, because AddWordToHistory skips known words.
  const int end = std::min(playerLevel, LXQChapterManager::MaxPredefinedLevels());
  const std::string language = MetaGame().GetCurrentLanguage();
  for (int number = 1; number < end; ++number)
    if (const auto level = LXQChapterManager::GetGameLevel(number, language, "A"))
      for (const std::string& word : WordLists::Answers(*level)) AddWordToHistory(word);
  Json history = Json::EmptyObject();
  Write(WordHistory(), history);
  debug_populatedHistoryFromLevel =
      Concat("Bucket ", App::Player()->playerBucket, " Level ", playerLevel, " ", history);
}

// What players reach on average, measured at some levels; straight lines lie between them.
static std::optional<float> CompensatedIQScoreBelow2502(int level) {
  static constexpr std::pair<int, float> kMeasured[] = {
      {2, 100.041435f},  {3, 100.08287f},    {4, 100.129875f},   {5, 100.18272f},
      {10, 100.42412f},  {20, 100.871765f},  {50, 102.26682f},   {100, 104.814095f},
      {200, 110.21283f}, {500, 127.052925f}, {1000, 151.1244f},  {1500, 173.73352f},
      {2000, 195.6322f}, {2500, 216.69566f}, {2501, 216.74194f},
  };
  for (size_t i = 1; i < std::size(kMeasured); ++i) {
    const auto [from, low] = kMeasured[i - 1];
    const auto [to, high] = kMeasured[i];
    // Level 15 lies halfway between 10 and 20, so it gets the middle of 100.424 and 100.872, about
    // 100.648. A level that is itself in the table gets its measured value. Levels below 2 or
    // above 2501 fit no pair and come out empty.
    if (level >= from && level <= to)
      return std::lerp(low, high, static_cast<float>(level - from) / (to - from));
  }
  return std::nullopt;
}

float WordIQManager::CalculateCompensatedIQ(int playerLevel) const {
  const std::optional<float> measured = CompensatedIQScoreBelow2502(playerLevel);
  // The measured scores count only as long as the player's level is among the predefined ones;
  // otherwise the formula below takes over, even where the table has a value.
  if (measured && playerLevel <= LXQChapterManager::MaxPredefinedLevels()) {
    DebugLog(Format("Determined compensated IQ score from level {0}: {1} [first 2500 levels]",
                    playerLevel, *measured));
    return *measured;
  }
  const float words = Econ().WIQ_MaxNEWWORDIQCompensation;
  const float a = Econ().WIQ_LevelClearIQCompensation_a, b = Econ().WIQ_LevelClearIQCompensation_b;
  // With the default terms, level 3001 gives 100 + 33.12 + 0.034 * 3000 - 1.37 = 233.75.
  const float score = BaseIQ() + words + a * (playerLevel - 1) + b;
  DebugLog(
      Format("Determined compensated IQ score BaseIQ {0} + MaxNEWWORDIQCompensation {1} + "
             "LevelClearIQCompensation_a {2} * (playerLevel {3} - 1) + LevelClearIQCompensation_b "
             "{4} = {5}",
             BaseIQ(), words, a, playerLevel, b, score));
  return score;
}

// ---- the score ----

float WordIQManager::BaseIQ() {
  return Econ().WIQ_BaseIQ;
}

float WordIQManager::PlayerIQ() const {
  return App::Player()->properties->PlayerIQ;
}

void WordIQManager::SetPlayerIQ(float score) {
  // An infinite score or one that is not a number would spoil every later sum, so it is dropped
  // and the old score stays.
  if (!std::isfinite(score) || score == PlayerIQ()) return;
  App::Player()->properties->PlayerIQ = score;
  App::Player()->properties->Save(true);
}

int WordIQManager::GetMilestone(float iqPoints) const {
  const std::vector<float>& milestones = Econ().WIQ_Milestones;
  // The rank is the place just before the first milestone above the score. With the default list,
  // 107 stops at 110, which has index 3, and gives 2. A score equal to a milestone already has its
  // rank, and one above them all gets the last. This needs the milestones in rising order.
  const auto above = std::ranges::find_if(milestones, [=](float from) { return from > iqPoints; });
  return static_cast<int>(above - milestones.begin()) - 1;
}

float WordIQManager::GetMilestoneAmount(int milestoneIndex) const {
  // at() throws for an index outside the list, so the -1 that GetMilestone gives below the first
  // milestone must not be passed on.
  return Econ().WIQ_Milestones.at(milestoneIndex);
}

// Nothing out of nothing is 0, so that the score stays a number.
static float Share(float part, float whole) {
  return whole > 0 ? part / whole : 0;
}

IQGains WordIQManager::CalculateCompletedLevelPoints(const Words& allValidWords,
                                                     const Words& requiredWords, int numLetters,
                                                     int totalInput,
                                                     int highestConsecutiveValidInput) {
  const WordIQEcon& econ = Econ();
  const float BaseNewWordPoint = econ.WIQ_BaseNewWordPoint;
  const float LetterPoint = econ.WIQ_LetterPoint;
  const float NEWWORDMultiplier = econ.WIQ_NEWWORDMultiplier;
  const float BaseClearPoints_min = econ.WIQ_BaseClearPoints_min;
  const float BaseClearPoints_max = econ.WIQ_BaseClearPoints_max;
  const float HighestComplexity = econ.WIQ_HighestComplexity;
  const float MaxAdditionalClearPoints = econ.WIQ_MaxAdditionalClearPoints;

  // New means not yet in the history, so this has to run before HandleLevelCompleted puts the same
  // words there; afterwards none would earn points.
  const Words newWords = NewWordsAmong(allValidWords);
  float newWordPoints = 0;
  // With the default terms, a new word of five letters earns 0.005 * (1 + 0.05 * 5) = 0.00625.
  for (const std::string& word : newWords)
    newWordPoints += NEWWORDMultiplier * (BaseNewWordPoint + LetterPoint * Length(word));

  const float required = requiredWords.size(), valid = allValidWords.size();
  // Joining the words first gives the sum of their letters with a single count.
  const float averageLetters = Share(Length(Join(requiredWords, "")), required);
  // Longer answers, more letters on offer and more answers all raise this. Seven letters and 18
  // answers of 3.5 letters on average give 0.5 * (1 * 1) = 0.5. The cap keeps the multiplier below
  // from passing 1: here it is 0.5 / 0.87, about 0.575.
  const float complexity =
      std::min(averageLetters / 7 * (numLetters / 7.f * (required / 18)), HighestComplexity);
  const float complexityMultiplier = Share(complexity, HighestComplexity);
  const float inputAccuracy = Share(valid, totalInput);
  const float consecAccuracy = Share(highestConsecutiveValidInput, valid);
  // Both halves weigh the same. With 8 valid words in 10 entries and a best run of 6, they are 0.8
  // and 0.75, which makes 0.775.
  const float accuracyMultiplier = (inputAccuracy + consecAccuracy) * 0.5f;
  // In the example above this adds 0.575 * 0.775 * 0.025, about 0.011.
  const float additional = complexityMultiplier * accuracyMultiplier * MaxAdditionalClearPoints;
  // The base is drawn anew on each call, so a second call for the same level gives other points.
  // Callers have to keep the result instead of asking again.
  const float base = Random().FloatFromTo(BaseClearPoints_min, BaseClearPoints_max);

  const IQGains gains{additional + base, newWordPoints};
  DebugLog(Format(
      "Total IQ points gained for level {0} = Total NEWWORDPoints {1} + LevelClearPoints {2}\n"
      "New words: {3}\n"
      "LevelClearPoints = BaseClearPoints {4} + AdditionalClearPoints {5}\n"
      "ComplexityMultiplier {6} from Complexity {7} and AverageLetters {8}\n"
      "AccuracyMultiplier {9} from InputAccuracy {10} and ConsecAccuracy {11}",
      gains.Total(), newWordPoints, gains.levelClearPoints, Join(newWords, " "), base, additional,
      complexityMultiplier, complexity, averageLetters, accuracyMultiplier, inputAccuracy,
      consecAccuracy));
  return gains;
}

// ---- the words ----

const WordIQManager::History& WordIQManager::WordHistory() {
  const std::string now = MetaGame().GetCurrentLanguage();
  // A change of language drops the cached lists and reads those of the new language from the
  // prefs.
  if (_WordHistory && language_ == now) return *_WordHistory;
  // The cache and its language must both be set before any word is added: AddWordToHistory below
  // comes back into this method through IsNewWord, and has to find the cache in place instead of
  // starting to read again.
  _WordHistory.emplace();
  language_ = now;
  const std::string ofLanguage = GameInPlay::KeyInLanguage("");
  const Json stored = Prefs::GetJson(kHistoryKey);
  for (const auto& [name, list] : stored.Members()) {
    // A stored key is a length as KeyInLanguage marks it. The mark alone, got with an empty key,
    // tells which entries are of this language, and what stands before it must read as a number.
    if (!name.ends_with(ofLanguage) || list.empty()) continue;
    if (int length; FromText(name.substr(0, name.size() - ofLanguage.size()), length))
      (*_WordHistory)[length] = WordLists::FromJson(list);
  }
  // Recent words may not have reached the full lists yet, so they are added on top. Those that are
  // there already are skipped.
  for (const Json& word : Prefs::GetJson(kLatestKey)[ofLanguage]) AddWordToHistory(word.Text());
  return *_WordHistory;
}

bool WordIQManager::IsNewWord(std::string_view word) {
  const auto list = WordHistory().find(Length(word));
  // The lists are in upper case, so the word is raised before it is compared. Only the list of its
  // own length has to be searched.
  return list == WordHistory().end() || !Holds(list->second, ToUpper(word));
}

WordIQManager::Words WordIQManager::NewWordsAmong(const Words& words) {
  Words fresh = words;
  std::erase_if(fresh, [this](const std::string& word) { return !IsNewWord(word); });
  return fresh;
}

void WordIQManager::HandleLevelCompleted(const Words& allValidWords) {
  if (const Words fresh = NewWordsAmong(allValidWords); !fresh.empty()) AddWordsToHistory(fresh);
}

// The whole is written once a twentieth of it is new. So a level costs as little after a year.
void WordIQManager::AddWordsToHistory(const Words& words) {
  const std::string language = GameInPlay::KeyInLanguage("");
  // ours is a reference into latest, so the words added through it are stored when latest is.
  Json latest = Prefs::GetJson(kLatestKey), &ours = latest.Edit(language);
  for (const std::string& word : words) AddWordToHistory(word), ours.Add(word);
  // The total already includes the new words. With 400 words in all the limit is 20, so the 21st
  // recent word brings a full write; below 20 words in all the limit is 0 and each addition does.
  // The local latest can be dropped then, as SaveWordHistory also clears the stored one for this
  // language.
  if (ours.size() > size_t(GetTotalFoundWordsCount()) / 20) return SaveWordHistory();
  Prefs::SetJson(kLatestKey, latest);
}

void WordIQManager::AddWordToHistory(std::string_view word) {
  // IsNewWord has to come first for another reason too: it fills _WordHistory, which is used here
  // without a check.
  if (IsNewWord(word)) (*_WordHistory)[Length(word)].push_back(ToUpper(word));
}

void WordIQManager::SaveWordHistory() {
  Json history = Prefs::GetJson(kHistoryKey);  // with the words of other languages
  // Only the keys of the current language are replaced in what was read from the prefs.
  Write(WordHistory(), history);
  if (CompanyDevices::CompanyDevice())
    debug_actualWordHistory = Concat("Level ", App::Player()->level(), " ", history.WritePretty());
  Prefs::SetJson(kHistoryKey, history);
  Json latest = Prefs::GetJson(kLatestKey);
  // The recent list goes only after the full history has been set. A word that stood in both would
  // do no harm, since reading skips known words, but one that stood in neither would be lost.
  if (latest.Remove(GameInPlay::KeyInLanguage(""))) Prefs::SetJson(kLatestKey, latest);
}

WordIQManager::Words WordIQManager::AllFoundWords() {
  Words all;
  for (const auto& [length, words] : WordHistory()) Append(all, words);
  return all;
}

int WordIQManager::GetTotalFoundWordsCount() {
  size_t count = 0;
  for (const auto& [length, words] : WordHistory()) count += words.size();
  return static_cast<int>(count);
}

WordIQManager::Words WordIQManager::GetFoundWords(int numLetters) {
  const auto list = WordHistory().find(numLetters);
  return list == WordHistory().end() ? Words() : list->second;
}

int WordIQManager::GetTotalPossibleFoundWordsCount() const {
  return Gameplay().UseNewLevelGen() ? WordLevelGen::Instance()->GetAllPossibleWordsCount()
                                     : LXZDataParser::Instance()->GetAllPossibleWordsCount();
}

int WordIQManager::GetPossibleWordsCount(int numLetters) const {
  const int count = Gameplay().UseNewLevelGen()
                        ? WordLevelGen::Instance()->GetPossibleWordsCount(numLetters)
                        : LXZDataParser::Instance()->GetPossibleWordsCount(numLetters);
  return count <= 10 ? count : count / 10 * 10;
}

bool WordIQManager::IsFtuxSeen() const {
  return Prefs::GetInt(kFtuxKey) == 1;
}

void WordIQManager::SetFtuxSeen(bool seen) {
  Prefs::SetInt(kFtuxKey, seen);
}

// ---- the game server ----

void WordIQManager::SendWordHistoryToServer() {
  SendWordsToServer(AllFoundWords());
}

void WordIQManager::SendWordsToServer(const Words& newWords) {
  WordLists::MergeLists(cachedWordsToSend, newWords);
  // While a request is under way, further words only gather in cachedWordsToSend and go out with
  // the next call after its answer.
  if (sendingWords) return;
  // This copy records what the request carries, so that its answer removes just those words and
  // not the ones that have gathered meanwhile.
  wordsBeingSent = cachedWordsToSend;
  const Json body =
      Json().Set("words", WordLists::ToJson(wordsBeingSent)).Set("user_id", App::Player()->id);
  sendingWords = true;
  App::ApiRequester()->DoPut(kPath, body, {this, &WordIQManager::OnWordsSent});
}

void WordIQManager::OnWordsSent(const Json& answer) {
  // Without a confirmed success the words stay cached and are sent again with the next call.
  if (answer["success"] == Json(true))
    WordLists::RemoveWordsFromList(cachedWordsToSend, wordsBeingSent);
  wordsBeingSent.clear();
  sendingWords = false;
}

void WordIQManager::SyncWordHistoryWithServer() {
  // The path is the one used for sending, but the body has no words; the answer is expected to
  // bring the server's list.
  App::ApiRequester()->DoPut(kPath, Json().Set("user_id", App::Player()->id),
                             {this, &WordIQManager::OnHistoryReceived});
}

// The list may come as JSON text.
void WordIQManager::OnHistoryReceived(const Json& answer) {
  const Json& given = answer["word_history"];
  const Json list = given.IsArray() ? given : Json::Parse(given.Text()).value_or(Json());
  // Text that cannot be parsed has become an empty Json and ends here, with the history unchanged.
  if (!list.IsArray()) return;
  const Words known = WordLists::FromJson(list);
  AddWordsToHistory(known);
  // The server's words are in the history by now, so what remains after taking them out is what
  // the server lacks. Only that is sent back.
  Words unknown = AllFoundWords();
  WordLists::RemoveWordsFromList(unknown, known);
  if (!unknown.empty()) SendWordsToServer(unknown);
}

// ---- for the debug page ----

void WordIQManager::DebugLog(std::string_view logString) {
  if (CompanyDevices::CompanyDevice()) _debugLogHistory += Concat(logString, "\n");
}

void WordIQManager::Hack_AddIQ(float points) {
  SetPlayerIQ(PlayerIQ() + points);
  // The score is read back after setting it, so the log shows the old one if SetPlayerIQ refused
  // the new.
  DebugLog(Format("<color=#FF084A>Hack added IQ points: {0} resulting in current IQ: {1}</color>",
                  points, PlayerIQ()));
}

void WordIQManager::Hack_SetIQ(float points) {
  SetPlayerIQ(points);
  DebugLog(Format("<color=#E98CCB>Hack set current IQ: {0}</color>", PlayerIQ()));
}
