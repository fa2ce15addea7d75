/*
 * Runs an event around one special subcategory: its quizzes are counted, and tiers of won quizzes
 * pay gems. Init reads the data, then loads the player's record or starts a new one, and pays what
 * is due. While it runs, the handler supplies the quiz object, its length and the difficulty of
 * its questions, all depending on the quizzes won so far. A win of such a quiz comes back through
 * OnCategoryComplete, which counts, pays and saves in that order. The tables keep the order of the
 * data, and some lookups depend on it.
 */
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/ads/AdsHooks.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/special/QZRSpecialCategoriesQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

namespace {
// The event's row in the list, with the name and icon of its category.
class EventListItemContentSpecialCategories : public EventListItemContentProgressbar {
 public:
  Ref<Image> specialCatImage;

  void Init(const std::string& category) {
    SetupSlider(Format("Complete levels in\nthe {0} category\nto earn big rewards!", category), 0);
    specialCatImage->SetSprite(QZRUtils::Instance()->GetCategoryIcon(category));
  }
};
}  // namespace

DESCRIBE(QZRSpecialCategoriesEventHandler, WGEventHandler) {
  Field("prog", &Described::quizProgress).Mark("kept").Mark("least", "0");
  Field("lcr", &Described::lastCollectedReward).Mark("kept");
}
DESCRIBE(EventListItemContentSpecialCategories, EventListItemContentProgressbar) {
  REQUIRED(specialCatImage);
}
static const LiveEvent<QZRSpecialCategoriesEventHandler> specialCategoriesKind(
    kTrivia, {.type = QZRSpecialCategoriesEventHandler::SPECIAL_CATEGORIES_EVENT_ID,
              .trackingName = QZRSpecialCategoriesEventHandler::EVENT_TRACKING_ID,
              .picture = "games/trivia/events/telescope",
              .color = "#5a48c8"});

static const Answer videoGems(kTrivia, AdsHooks::Get().gemsSubSource, [] {
  return std::string(QZRSpecialCategoriesQuiz::IsBeingPlayed() ? "Special Category Level" : "");
});

// ---- its data and its record ----

// An entry would else be paid for a quiz that cannot begin.
static bool HasQuestions(std::string_view subCategory) {
  // Searches all subcategories rather than the available ones, and accepts the name only under the
  // event's own primary category.
  return std::ranges::any_of(
      QZRDataParser::Instance()->getAllSubCategories(), [&](const QZRPrimaryCategory& primary) {
        return primary.name == QZRSpecialCategoriesEventHandler::GetEventPrimaryCategory() &&
               primary.Has(subCategory);
      });
}

void QZRSpecialCategoriesEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  if (!kept_.LoadFor(*record)) {
    // A run without a record starts the category over, so that questions played before don't count
    // against it. A run that was already begun keeps its question progress.
    if (HasQuestions(eventCatergory)) QZRDataParser::Progress().ResetSubCat(eventCatergory);
    kept_.SaveToJSON();
  }
  CollectReward();  // a tier that the data have moved below the player
}

static QZRSpecialCategoriesEventHandler::Table ReadTable(const EventData& data, int mostKey) {
  QZRSpecialCategoriesEventHandler::Table table;
  for (const auto& [name, ignored] : data.json().Members()) {
    int key = 0, value = 0;
    // Names are the keys and must be whole numbers from 1 to mostKey, with values of 0 or more. A
    // bad entry is logged and left out, and the others still count.
    if (FromText(name, key) && key > 0 && key <= mostKey && data.Read(name, value) && value >= 0)
      table.emplace_back(key, value);
    else
      Log::Error("Error parsing special categories knob data");
  }
  return table;
}

void QZRSpecialCategoriesEventHandler::ParseEventData() {
  constexpr int kLongestQuiz = 50;
  // The economy has a block for each player bucket, found by its name in upper case.
  const EventData block =
      EventData::Economy(*myEvent)["android"][ToUpper(App::Player()->playerBucket)];
  const EventData lengths = block["quiz_len"], orders = block["diff"];
  tierRewards = ReadTable(block["tiers"], Player::kLastLevel);
  // Without tiers, or without either of the two tables, nothing further is read, not even the
  // category.
  if (tierRewards.empty() || !lengths.json().IsObject() || !orders.json().IsObject()) return;
  quizLength = ReadTable(lengths, kLongestQuiz);
  for (const auto& [name, ignored] : orders.json().Members()) {
    int length = 0;
    // Each quiz length has its own list of difficulties, one for each question in turn.
    if (std::vector<int> order; FromText(name, length) && orders.Read(name, order))
      quizDifficulties[length] = std::move(order);
    else
      Log::Error("error parsing special categories knobs data");
  }
  if (EventData(myEvent->eventData).Read("category", eventCatergory)) return;
  // An event without a category is logged as an error but goes on with this one, provided it has
  // questions.
  eventCatergory = "Queen";
  Log::Error("NO CATEGORY DEFINED FOR SPECIAL CATEGORIES EVENT! ABORT ABORT!");
}

// The screen after its last quiz still asks for it.
bool QZRSpecialCategoriesEventHandler::IsEventValid() {
  // A finished event stays valid while one of its quizzes is still the current one. The language
  // and the questions are checked in either case.
  return (!EventCompleted() || QZRSpecialCategoriesQuiz::IsBeingPlayed()) &&
         MetaGame().GetCurrentLanguage() == "en" && HasQuestions(eventCatergory);
}

// ---- its quizzes ----

std::string_view QZRSpecialCategoriesEventHandler::GetEventPrimaryCategory() {
  return QZRDataParser::kSpecialCategories;
}

QZRCategorySelectionInfo QZRSpecialCategoriesEventHandler::GetEventSubCategory() const {
  return {eventCatergory};
}

int QZRSpecialCategoriesEventHandler::GetQuizLength() const {
  constexpr int kShortest = 3;
  int length = kShortest;
  for (const auto& [questions, from] : quizLength)
    if (quizProgress >= from) length = questions;
  return std::max(length, kShortest);
}

int QZRSpecialCategoriesEventHandler::GetQuestionDifficulty(int quizProgressIndex) const {
  auto order = quizDifficulties.find(GetQuizLength());
  // A length without a list of its own takes the last list in the map.
  if (order == quizDifficulties.end() && !quizDifficulties.empty()) --order;
  // A list may be shorter than the quiz: with 5 entries, the question at index 5 and those after
  // it get difficulty 0 and a warning.
  if (order != quizDifficulties.end() && quizProgressIndex < std::ssize(order->second))
    return order->second[quizProgressIndex];
  Log::Warning(
      "Requesting a special categories quiz out of difficulty array bounds, defaulting to diff 0");
  return 0;
}

std::shared_ptr<QZRQuizProgress> QZRSpecialCategoriesEventHandler::GetCustomQuizLevel(
    QZRSubCategoryData& data) {
  // The quiz gets its own copy of the data, so it doesn't depend on the caller's object living on.
  return std::make_shared<QZRSpecialCategoriesQuiz>(std::make_shared<QZRSubCategoryData>(data),
                                                    *this);
}

bool QZRSpecialCategoriesEventHandler::HasStake() {
  return QZRSpecialCategoriesQuiz::IsBeingPlayed();
}

void QZRSpecialCategoriesEventHandler::OnCategoryComplete() {
  if (!QZRSpecialCategoriesQuiz::IsBeingPlayed()) return;
  ++quizProgress;
  CollectReward();
  // CollectReward returns without saving when no tier is due, so the new count has to be saved
  // here.
  kept_.SaveToJSON();
  UpdateProgress();
}

void QZRSpecialCategoriesEventHandler::AppendGemSpentTracking(Json& data) {
  // Outside a quiz the entry is left out altogether; within one it tells whether the quiz is the
  // event's own.
  if (QZRMainController::getCurrentGame())
    data.Set("Special Categories", QZRSpecialCategoriesQuiz::IsBeingPlayed());
}

// ---- tiers ----

int QZRSpecialCategoriesEventHandler::lastTier() const {
  // Pairs compare by their first member, so the maximum is the highest tier, whatever the order of
  // the data.
  return tierRewards.empty() ? Player::kLastLevel : std::ranges::max(tierRewards).first;
}

int QZRSpecialCategoriesEventHandler::nextTier() const {
  for (const auto& [tier, gems] : tierRewards)
    if (tier > quizProgress) return tier;
  return lastTier();
}

int QZRSpecialCategoriesEventHandler::getCurrentReward() const {
  // Finds an amount just when the wins stand exactly on a tier: with tiers 5 and 10, 5 wins give
  // the gems of tier 5, and 6 wins give 0.
  const auto tier = std::ranges::find(tierRewards, quizProgress, &Table::value_type::first);
  return tier == tierRewards.end() ? 0 : tier->second;
}

bool QZRSpecialCategoriesEventHandler::IsRewardReadyToCollect() {
  return std::ranges::any_of(tierRewards, [this](const auto& tier) { return IsDue(tier.first); });
}

void QZRSpecialCategoriesEventHandler::CollectReward() {
  if (!IsRewardReadyToCollect()) return;
  // Goes through the whole table, since several tiers can be due at once when the data have
  // changed.
  for (size_t i = 0; i < tierRewards.size(); ++i) {
    const auto [tier, gems] = tierRewards[i];
    if (!IsDue(tier)) continue;
    const std::string source = Format("Special Category Tier {0}", i + 1);
    // Has to be declared before the gems are given and live until after it: it ties the payment to
    // this tier in this run.
    const Ledger::Once once(OnceInRun(tier));
    Rewards::Give("gems_won", gems, {source});
  }
  // Records the wins, not the tier: with 7 wins and a tier at 5, 7 is stored.
  lastCollectedReward = quizProgress;
  kept_.SaveToJSON();
}

// So he goes on from there.
void QZRSpecialCategoriesEventHandler::TakeStep(int tier) {
  // Neither number may go back. At 4 wins a step to tier 5 raises both to 5, while a player with 6
  // wins keeps them.
  quizProgress = std::max(quizProgress, tier);
  lastCollectedReward = std::max(lastCollectedReward, tier);
}

// ---- what it shows ----

void QZRSpecialCategoriesEventHandler::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRSpecialCategoriesPopup");
}

std::string QZRSpecialCategoriesEventHandler::GetEventDisplayName() {
  return Format("SPECIAL CATEGORY: {0}", ToUpper(eventCatergory));
}

std::string QZRSpecialCategoriesEventHandler::GetMainMenuButtonText() {
  return Format("SPECIAL CATEGORY\n{0}", ToUpper(eventCatergory));
}

SpriteRef QZRSpecialCategoriesEventHandler::GetEventIcon() {
  return QZRUtils::Instance()->GetCategoryIcon(eventCatergory);
}

// The row is loaded by the name of its type; if that yields none, there is nothing to fill in.
void QZRSpecialCategoriesEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (EventListItemContentSpecialCategories* const row =
          loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentSpecialCategories>())
    row->Init(eventCatergory);
}
