/*
 * Keeps the player's trivia progress in memory and mirrors it to one JSON record per language in
 * CKeystash. LoadProgress fills the members under the key of the language current at that moment;
 * changes go back through SaveProgress, which rereads the stored record and overwrites only its
 * own fields. GetQuestion picks a difficulty, advances that subcategory's seen count and saves
 * before it hands the question out. Free lives are a cooldown plus a counter, tied to a local
 * notification. OfBoth merges two such records for JoinedSetting.
 */
#include "games/trivia/bank/QZRPlayerPersistenceManager.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Tally.h"
#include "app/support/CompanyDevices.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/econ/QZREcon.h"
#include "net/ServerHandler.h"

#include <algorithm>

static constexpr std::string_view kKey = "triviaCatProgress";

// English has the bare key and other languages a suffix: "es" gives triviaCatProgress_es.
static std::string KeyIn(std::string_view language) {
  return language == "en" ? std::string(kKey) : Format("{0}_{1}", kKey, language);
}

static std::string CurrentKey() {
  return KeyIn(MetaGame().GetCurrentLanguage());
}

// Subcategory records and name lists are JSON text inside the outer JSON, so they need a second
// parse. Text that does not parse becomes a null Json.
static Json ReadText(const Json& text) {
  return Json::Parse(text.Text()).value_or(Json());
}

static constexpr std::string_view kLivesWon = "elw";  // a Tally; "efl" are those that are left

// Of each subcategory all that he has seen and won, and the higher rank with the way to the next.
// Whether it is still offered is a matter of the game that counts.
static Json OfBoth(const Json& own, const Json& other) {
  Json all = own;
  for (const auto& [name, text] : other.Members()) {
    const Json ours = ReadText(own[name]), theirs = ReadText(text);
    if (!theirs.Has("progress")) continue;
    const auto rank = [](const Json& progress) {
      return std::pair(progress["rank"].Int(), progress["rankProgress"].Int());
    };
    Json joined = JoinedSetting::Fuller(ours, theirs);
    // Rank and rankProgress must come from the same side, so the pairs are compared rank first:
    // (2, 9) against (3, 1) gives 1, where the larger rankProgress alone would give 9.
    joined.Set("rankProgress", std::max(rank(ours), rank(theirs)).second)
        .Set("finished", ours["finished"].Bool());
    all.Set(name, joined.Write());
  }
  // The lives left grow only by what the joined tally adds: with 2 left and Tally::Left rising
  // from 5 to 7, efl becomes 4. Adding the other side's efl could count the same life twice.
  if (const Json won = JoinedSetting::Fuller(own[kLivesWon], other[kLivesWon]); !won.IsNull())
    all.Set(kLivesWon, won)
        .Set("efl", int64_t{own["efl"].Int()} + Tally::Left(won) - Tally::Left(own[kLivesWon]));
  const Json opened = JoinedSetting::AllOfBoth(ReadText(own["euc"]), ReadText(other["euc"]));
  return all.Set("euc", opened.Write())
      .Set("totc", std::max(own["totc"].Int(), other["totc"].Int()));
}
static const JoinedSetting inEnglish(KeyIn("en"), OfBoth), inSpanish(KeyIn("es"), OfBoth);

static std::string Encode(const QZRPlayerPersistenceManager::Names& names) {
  return JsonList(names).Write();
}

static QZRPlayerPersistenceManager::Names Decode(const Json& text) {
  QZRPlayerPersistenceManager::Names names;
  for (const Json& name : ReadText(text)) names.push_back(name.Text());
  return names;
}

static void TellTesters(std::string_view pattern, const auto&... values) {
  if (CompanyDevices::CompanyDevice()) Log::Info(Format(pattern, values...));
}

// Loading runs inside the constructor and calls back into the parser, which must be able to answer
// getAllSubCategories by then.
QZRPlayerPersistenceManager::QZRPlayerPersistenceManager(QZRDataParser& parser) : myParser(parser) {
  LoadProgress();
}

// ---- the stored form ----

bool QZRPlayerPersistenceManager::IsOfCurrentLanguage() const {
  return key_ == CurrentKey();
}

void QZRPlayerPersistenceManager::LoadProgress() {
  key_ = CurrentKey();
  const Json stored = CKeystash::GetJson(key_);
  savedNames_.clear();
  // decode overwrites only what it finds, so without this the counts of the language loaded before
  // would remain.
  catProgress.clear();
  for (const QZRPrimaryCategory& primary : myParser.getAllSubCategories())
    savedNames_.insert(savedNames_.end(), primary.subCategories.begin(),
                       primary.subCategories.end());
  // This visits every member, also "llrr" or "euc". Where the text has no "progress", decode
  // leaves the new entry at its defaults, and savedNames_ decides which entries are written back.
  for (const auto& [name, record] : stored.Members()) catProgress[name].decode(record.Text());
  availableCategories = Decode(stored["trivialAvailCategories"]);
  omittedCategories.clear();
  _earlyUnlockedCategories = Decode(stored["euc"]);
  lastRerollLevel = stored["llrr"].Int(-1);
  if (!FromText(stored["lflu"].Text(), lastFreeLifeUsed)) lastFreeLifeUsed = {};
  // Two devices may have won some.
  extraFreeLives = std::clamp(stored["efl"].Int(), 0, QZREcon::Get().MostLives());
  totalSeenQuestions = stored["tots"].Int();
  totalCorrectQuestions = stored["totc"].Int();
  currentStreak = stored["trvStreak"].Int();
  SaveProgress();
}

void QZRPlayerPersistenceManager::SaveProgress() {
  Json stored = CKeystash::GetJson(key_);  // with subcategories that only another version has
  for (const std::string& name : savedNames_) stored.Set(name, catProgress[name].encode());
  stored.Set("llrr", lastRerollLevel)
      .Set("trivialAvailCategories", Encode(availableCategories))
      .Set("lflu", ToText(lastFreeLifeUsed))
      .Set("euc", Encode(_earlyUnlockedCategories))
      .Set("efl", extraFreeLives)
      .Set("tots", totalSeenQuestions)
      .Set("totc", totalCorrectQuestions)
      .Set("trvStreak", currentStreak);
  CKeystash::SetJson(key_, stored);
  // Drops the pending reminder once the timed life is back or at most a minute away.
  if (ServerHandler::ServerTime() + TimeSpan::FromMinutes(1) >= freeLifeAvailableAt())
    LocalNotificationsPlugin::KillNotification(NotificationType::QZR_EXTRA_LIFE);
}

// ---- questions ----

QZRSubCategoryProgress& QZRPlayerPersistenceManager::GetSubCatProgress(
    const std::string& subCategory) {
  return catProgress[subCategory];
}

std::optional<int> QZRPlayerPersistenceManager::DifficultyWithUnseen(
    const QZRSubCategoryData& myData, const std::string& subCat, int desired) {
  // Pairs compare their first part first, so any difficulty at or above the desired one beats all
  // below it, and the nearest wins within each group. With 1, 2 and 5 still unseen and 3 desired,
  // the keys are (true, 2), (true, 1) and (false, 2), so 5 is chosen.
  const auto distance = [desired](int difficulty) {
    return std::pair(difficulty < desired, std::abs(int64_t{difficulty} - desired));
  };
  std::optional<int> best;
  for (const auto& [difficulty, questions] : myData.questionData) {
    const int seen = GetSubCatProgress(subCat).SeenQuestionsPerDifficulty(difficulty);
    if (seen < std::ssize(questions) && (!best || distance(difficulty) < distance(*best)))
      best = difficulty;
  }
  return best;
}

std::optional<QuestionData> QZRPlayerPersistenceManager::GetQuestion(
    const QZRSubCategoryData& myData, const std::string& subCat, int desiredDifficulty,
    bool& completedThisDifficulty) {
  QZRSubCategoryProgress& progress = GetSubCatProgress(subCat);
  std::optional<int> difficulty = DifficultyWithUnseen(myData, subCat, desiredDifficulty);
  if (!difficulty) {
    TellTesters("No Q's remain for {0} difficulty {1} or higher, had to reset!", subCat,
                desiredDifficulty);
    progress.seenQuestions.clear();
    // With the counts cleared, asking for 0 starts again at the easiest questions, whatever was
    // desired. This finds nothing only when there are no questions.
    difficulty = DifficultyWithUnseen(myData, subCat, 0);
    if (!difficulty) return std::nullopt;
  } else if (*difficulty > desiredDifficulty) {
    TellTesters("No Q's remain for {0} difficulty {1} getting higher difficulty.", subCat,
                desiredDifficulty);
  }

  const std::vector<QuestionData>& questions = *myData.OfDifficulty(*difficulty);
  int& seen = progress.seenQuestions[*difficulty];
  // The seen count doubles as the index of the next question, so the order in questionData must
  // stay stable between saves. With 3 questions and 2 seen, this takes index 2, and the count of 3
  // marks the difficulty as completed. The flag is never set to false here; the caller must do
  // that.
  QuestionData question = questions[seen++];
  if (seen == std::ssize(questions)) completedThisDifficulty = true;
  TellTesters("Just iterated category {0} difficulty {1} seen questions to: {2}", subCat,
              *difficulty, seen);
  ++totalSeenQuestions;
  SaveProgress();
  question.imageSp = myParser.GetQuestionImageFromID(question.category, question.questionID);
  return question;
}

void QZRPlayerPersistenceManager::ResetSubCat(const std::string& subcat) {
  if (subcat.empty()) return;
  GetSubCatProgress(subcat).ResetCat();
  SaveProgress();
}

int QZRPlayerPersistenceManager::GetCrownsCollected() const {
  int crowns = 0;
  for (const auto& [name, progress] : catProgress) crowns += progress.crownsCollected;
  return crowns;
}

// ---- the offer ----

void QZRPlayerPersistenceManager::SetCurrentAvailableCategories(Names offer) {
  availableCategories = std::move(offer);
  SaveProgress();
}

void QZRPlayerPersistenceManager::SetOmittedCateogries(Names omitted) {
  omittedCategories = std::move(omitted);
  SaveProgress();
}

void QZRPlayerPersistenceManager::SetLastRerollLevel(int level) {
  lastRerollLevel = level;
  SaveProgress();
}

void QZRPlayerPersistenceManager::UnlockCategoryEarly(const std::string& cat) {
  if (std::ranges::count(_earlyUnlockedCategories, cat) > 0)
    return Log::Error("Unlocking a cat early that is already unlocked");
  _earlyUnlockedCategories.push_back(cat);
  SaveProgress();
}

// ---- free lives ----

int QZRPlayerPersistenceManager::freeLifeCoolDownMinutes() const {
  return QZREcon::Get().extraLifeCoolDown;
}

DateTime QZRPlayerPersistenceManager::freeLifeAvailableAt() {
  // Asking for the time can therefore write to the store, which is why this is not const.
  if (TrueTime::MendKept(lastFreeLifeUsed)) SaveProgress();
  return lastFreeLifeUsed + TimeSpan::FromMinutes(freeLifeCoolDownMinutes());
}

bool QZRPlayerPersistenceManager::freeLifeAvailable() {
  return extraFreeLives > 0 || ServerHandler::ServerTime() > freeLifeAvailableAt();
}

// Extra lives go first and leave the cooldown alone; usedAtTime matters only when there are none.
// lastFreeLifeUsed must be set before SaveProgress, which would otherwise judge by the old time
// and could kill the reminder just posted.
void QZRPlayerPersistenceManager::UseFreeLife(DateTime usedAtTime) {
  if (extraFreeLives > 0) {
    --extraFreeLives;
  } else {
    lastFreeLifeUsed = usedAtTime;
    AnnounceFreeLife(usedAtTime);
  }
  SaveProgress();
}

void QZRPlayerPersistenceManager::AddFreeLife(bool addExtraLife) {
  if (addExtraLife || freeLifeAvailable()) {
    ++extraFreeLives;
    // The tally of lives won has no member here and lives only in the stored record. It must be
    // written before SaveProgress, which rereads that record and carries the tally along
    // untouched.
    Json stored = CKeystash::GetJson(key_);
    Tally::Add(stored.Edit(kLivesWon), 1);
    CKeystash::SetJson(key_, stored);
  } else {
    // The default time plus the cooldown is long past, so the timed life is back at once.
    lastFreeLifeUsed = {};
  }
  SaveProgress();
}

void QZRPlayerPersistenceManager::AnnounceFreeLife(DateTime usedAtTime) const {
  LocalNotificationsPlugin::PostNotification(
      NotificationType::QZR_EXTRA_LIFE,
      usedAtTime + TimeSpan::FromMinutes(freeLifeCoolDownMinutes()),
      Localization::Localize("qzr_extra_life_notification", "EXTRA LIFE AVAILABLE!"),
      Json().Set("notification_type", "QZR_EXTRA_LIFE"));
}

// Backdates the use by the whole cooldown less five seconds; AnnounceFreeLife adds the cooldown
// again, so the notification is due in five seconds.
void QZRPlayerPersistenceManager::Hack_SendExtraLifeNotif() const {
  AnnounceFreeLife(ServerHandler::ServerTime() - TimeSpan::FromMinutes(freeLifeCoolDownMinutes()) +
                   TimeSpan::FromSeconds(5));
}
