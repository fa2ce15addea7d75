/*
 * Keeps a set of quiz categories for the player to complete, marks them in offers, and pays gems
 * when their joint progress reaches the goal. FollowData reads the terms and draws the categories
 * if they are incomplete. GetEventsRegisteredCategories marks matching entries or, after some
 * levels without one, puts a category into the offer itself; OnCategoryComplete then counts the
 * quiz. The selection and the next level live in eventProgress, while injectedAt_ remembers the
 * level of an injection whose successor isn't scheduled yet.
 */
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"

#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/due/SameDraw.h"
#include "common/RandomSet.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitPopup.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <iterator>

namespace {
class EventListItemContentTriviaPursuit : public EventListItemContentProgressbar {};
}  // namespace

DESCRIBE(QZRTriviaPursuitEventHandler, QZRCycleEventHandler) {}
DESCRIBE(EventListItemContentTriviaPursuit, EventListItemContentProgressbar) {}
static const LiveEvent<QZRTriviaPursuitEventHandler> triviaPursuitKind(
    kTrivia, {.type = QZRTriviaPursuitEventHandler::TRIVIA_PURSUIT_EVENT_ID,
              .trackingName = QZRTriviaPursuitEventHandler::EVENT_TRACKING_ID,
              .picture = "games/trivia/events/compass",
              .color = "#22b0a0",
              .row = EventRow<EventListItemContentTriviaPursuit>});

// ---- its data ----

TriviaPursuitEcon QZRTriviaPursuitEventHandler::EventEcon() {
  return QZREcon::Get().TriviaPursuitEventEcon.value_or(TriviaPursuitEcon());
}

// Starts from the defaults and replaces the terms as a whole, so values of earlier data don't
// linger. Without data nothing changes.
void QZRTriviaPursuitEventHandler::ParseEcon(const EventData& economy) {
  if (!economy) return;
  TriviaPursuitEcon econ;
  economy.Read("req", econ.requirement, 1, 10'000);
  economy.Read("reroll", econ.rerollCost, 0, 1'000'000);
  economy.Read("rew", econ.reward.rewardAmount, 0, 1'000'000);
  ReadInterval(economy, "min", econ.minInterval, "max", econ.maxInterval);
  QZREcon::Get().TriviaPursuitEventEcon = econ;
}

static bool InEnglish() {
  return MetaGame().GetCurrentLanguage() == "en";
}

void QZRTriviaPursuitEventHandler::FollowData() {
  ParseEcon(EventData::Economy(*myEvent));
  if (!InEnglish()) return;  // its categories would have another language's names
  const auto& selected = eventProgress.SelectedCategories;
  // A selection of the wrong size or with an empty name is drawn anew as a whole, which also
  // discards its progress.
  if (selected.size() != kCategories ||
      std::ranges::count(selected, "", &TriviaPursuitCategory::CategoryName) > 0)
    RerollCategoriesData();
  // Needs the new terms and a full selection: a lowered requirement can complete the goal here
  // without another quiz.
  if (const Action show = CheckEventGoal()) showPrizeLater_ = show;
}

bool QZRTriviaPursuitEventHandler::IsEventValid() {
  return InEnglish() && eventProgress.SelectedCategories.size() == kCategories;
}

// ---- the three categories ----

std::vector<std::string> QZRTriviaPursuitEventHandler::GetNewCategories(
    const std::vector<std::string>& leftOut) {
  using enum QZRCategoryID;
  // Groups the open category names by primary category, without those in leftOut. A primary whose
  // name is no known id is passed over.
  std::map<QZRCategoryID, std::vector<std::string>> left;
  for (const QZRPrimaryCategory& primary : QZRDataParser::Instance()->getAvailableSubCategories())
    if (QZRCategoryID id; FromText(primary.name, id))
      std::ranges::copy_if(
          primary.subCategories, std::back_inserter(left[id]),
          [&leftOut](const auto& name) { return std::ranges::count(leftOut, name) == 0; });

  // Each pass first draws a primary by its odds, then a name within it, so a primary with many
  // names is no likelier than its odds say. Exhausted primaries no longer take part. The result
  // can be shorter than kCategories, so callers must not rely on its size.
  std::vector<std::string> drawn;
  while (drawn.size() < kCategories) {
    RandomSet primaries;
    for (const QZRCategoryID id : {Sports, Entertainment, General})
      if (!left[id].empty())
        primaries.add(static_cast<int>(id), QZREcon::Get().primaryCategoryOdds[id]);
    if (primaries.count() == 0) break;
    std::vector<std::string>& names = left[static_cast<QZRCategoryID>(primaries.roll())];
    if (names.empty()) break;  // those that are left have no odds
    drawn.push_back(Random().Pick(names));
    // Removing the drawn name keeps it from being drawn twice.
    std::erase(names, drawn.back());
  }
  return drawn;
}

// What the player pays to be rid of comes back only when too few others are open.
void QZRTriviaPursuitEventHandler::RerollCategoriesData() {
  std::vector<std::string> before;
  for (const TriviaPursuitCategory& one : eventProgress.SelectedCategories)
    before.push_back(one.CategoryName);
  // The draw depends on the run and the former names, and must stay alive during both calls of
  // GetNewCategories below, since both pick at random.
  const SameDraw draw(Concat(run, " ", JsonList(before).Write()));  // for each device
  std::vector<std::string> drawn = GetNewCategories(before);
  // Fills the gaps from a draw that leaves nothing out. If A, B and C are replaced and only D is
  // new, the first draw gives D; a second draw of A, D, B then adds A, skips D and adds B.
  for (const std::string& name : GetNewCategories())
    if (drawn.size() < kCategories && std::ranges::count(drawn, name) == 0) drawn.push_back(name);

  // The entries are made afresh, so the progress of the former categories goes with them.
  eventProgress.SelectedCategories.clear();
  for (std::string& name : drawn)
    eventProgress.SelectedCategories.emplace_back().CategoryName = std::move(name);
  eventProgress.SaveToJSON();
}

// Another one takes the place of a category that a new version has no more, and its progress.
void QZRTriviaPursuitEventHandler::ReplaceGoneCategories() {
  auto& selected = eventProgress.SelectedCategories;
  for (TriviaPursuitCategory& one : selected) {
    if (QZRDataParser::Instance()->HasSubCategory(one.CategoryName)) continue;
    // Each name is compared with the whole selection, so no category appears twice. The last name
    // that fits remains; if none fits, the old name stays. Progress isn't touched.
    for (const std::string& name : GetNewCategories())
      if (std::ranges::count(selected, name, &TriviaPursuitCategory::CategoryName) == 0)
        one.CategoryName = name;
  }
}

// A single completed quiz in any of the categories rules out a reroll.
bool QZRTriviaPursuitEventHandler::IsEligibleToReroll() const {
  return std::ranges::none_of(eventProgress.SelectedCategories,
                              [](const auto& one) { return one.Progress > 0; });
}

void QZRTriviaPursuitEventHandler::RerollAnimateCategories() {
  // Checked again before the charge, so that nobody pays for a reroll that progress no longer
  // allows.
  if (!IsEligibleToReroll()) return;
  const Price price{.amount = EventEcon().rerollCost,
                    .currency = CurrencyType::gems,
                    .source = "Trivia Pursuit Reroll",
                    .staysWithSave = true};
  // Only a successful charge leads to new categories, and the open window is then updated.
  // Otherwise that window steps aside, and onClose shows the unchanged selection again.
  if (WGStoreProxy::Charge(price, PurchasePoint::current,
                           {.onClose = {this, [this] { ShowTriviaPursuitPopup(false); }}})) {
    RerollCategoriesData();
    return ShowTriviaPursuitPopup(true);
  }
  WGWindowManager::Instance()->GetWindow<QZRTriviaPursuitPopup>()->Get<EventWindow>()->StepAside();
}

// The pointer leads into SelectedCategories and is good only until that list is changed;
// RerollCategoriesData clears it.
TriviaPursuitCategory* QZRTriviaPursuitEventHandler::Unfinished(std::string_view category) {
  for (TriviaPursuitCategory& one : eventProgress.SelectedCategories)
    if (one.CategoryName == category && !one.IsCompleted()) return &one;
  return nullptr;
}

// ---- the offer ----

void QZRTriviaPursuitEventHandler::ScheduleAfter(int level) {
  const TriviaPursuitEcon econ = EventEcon();
  eventProgress.NextTPLevel = level + Random().FromTo(econ.minInterval, econ.maxInterval);
  // Zero means that no injection is waiting to be followed by a new interval.
  injectedAt_ = 0;
}

QZRTriviaPursuitEventHandler::Categories
QZRTriviaPursuitEventHandler::GetEventsRegisteredCategories(Categories offer) {
  // The rest relies on an offer with at least one entry, as Inject replaces one of them.
  if (!InEnglish() || EventCompleted() || offer.empty()) return offer;
  ReplaceGoneCategories();  // not before: a quiz in it may have waited
  bool matched = false;
  for (const auto& entry : offer) {
    // Every matching entry is marked, not just the first; a completed category no longer counts as
    // a match.
    if (!Unfinished(entry->categoryName)) continue;
    entry->associatedEvents.emplace_back(this);
    matched = true;
  }
  if (matched) {
    // A match that came by itself also restarts the interval, which puts off the next injection.
    ScheduleAfter(PlayerLevel());
  } else {
    // Must come before the level check. After an injection at level 20, further offers at 20 may
    // be injected again; at 21, with both intervals 3, the next level becomes 20 + 3 = 23, and
    // nothing is injected until then.
    if (injectedAt_ > 0 && injectedAt_ < PlayerLevel()) ScheduleAfter(injectedAt_);
    if (PlayerLevel() >= eventProgress.NextTPLevel) Inject(offer);
  }
  eventProgress.SaveToJSON();
  return offer;
}

void QZRTriviaPursuitEventHandler::Inject(Categories& offer) {
  std::vector<std::string> open;
  for (const TriviaPursuitCategory& one : eventProgress.SelectedCategories)
    if (!one.IsCompleted()) open.push_back(one.CategoryName);
  if (open.empty()) return;
  // The same number picks the open category and its place in the offer. In an offer of two
  // entries, slot 2 is brought down to index 1, the last one.
  const size_t slot = Random().Below(static_cast<int>(open.size()));
  if (open[slot].empty())
    return Log::Error(
        "Trivia Pursuit is trying to inject an empty category into the category data");
  auto entry = std::make_shared<QZRCategorySelectionInfo>(QZRCategorySelectionInfo{open[slot]});
  entry->associatedEvents.emplace_back(this);
  // Replaces an entry, so the offer keeps its length.
  offer[std::min(slot, offer.size() - 1)] = entry;
  injectedAt_ = PlayerLevel();
}

// ---- progress and prize ----

std::optional<EventProgress> QZRTriviaPursuitEventHandler::GetProgressBar() {
  // Adds up the progress of the whole selection and measures it against the requirement of all
  // categories: with a requirement of 5, progress of 5, 2 and 0 counts as 7 won.
  int64_t won = 0;
  for (const TriviaPursuitCategory& one : eventProgress.SelectedCategories) won += one.Progress;
  return EventProgress::Of(won, kCategories * EventEcon().requirement);
}

void QZRTriviaPursuitEventHandler::OnCategoryComplete() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  // An event quiz doesn't count here, even if its category is in the selection.
  TriviaPursuitCategory* const category =
      quiz && !quiz->isEventQuiz() ? Unfinished(quiz->quizCategory) : nullptr;
  if (!category) return;
  // The pointer must be used before CheckEventGoal, which may reroll the selection and leave it
  // dangling.
  ++category->Progress;
  CheckEventGoal()();
  UpdateProgress();
  eventProgress.SaveToJSON();
}

Action QZRTriviaPursuitEventHandler::CheckEventGoal() {
  if (GetEventProgressValue() < 1) return {};
  // What the window will show is gathered first, because the reset and the reroll below replace
  // the categories that were won. The reward is likewise paid before the reset.
  const Action show = [won = GetCommonDisplayInfo()] { ShowTriviaPursuitRewardPopup(won); };
  CollectReward();
  ResetEventProgress();
  // Set after the reset so that the new round isn't introduced as if the event were new;
  // RerollCategoriesData then saves it.
  eventProgress.IsEventShown = true;
  injectedAt_ = 0;
  RerollCategoriesData();
  return show;
}

void QZRTriviaPursuitEventHandler::CollectReward() {
  Rewards::Give("gems_won", EventEcon().reward.rewardAmount, {"Trivia Pursuit Event"});
}

// ---- what it shows ----

bool QZRTriviaPursuitEventHandler::MayIntroduce() const {
  return QZRMainController::entryType() == QZRMainControllerEntry::normal;
}

QZRTriviaPursuitEventPopupDisplayInfo QZRTriviaPursuitEventHandler::GetCommonDisplayInfo() const {
  QZRTriviaPursuitEventPopupDisplayInfo info;
  info.reward = EventEcon().reward.rewardAmount;
  for (const TriviaPursuitCategory& one : eventProgress.SelectedCategories)
    info.categories.push_back({one.CategoryName,
                               QZRUtils::Instance()->GetCategoryIcon(one.CategoryName),
                               one.GetProgress(), one.GetProgressText()});
  return info;
}

void QZRTriviaPursuitEventHandler::ShowTriviaPursuitPopup(bool forceUpdate) {
  // Built before IsEventShown is set below, since its last value depends on whether the event was
  // shown before.
  QZRTriviaPursuitPopupGeneralDisplayInfo info{GetCommonDisplayInfo(), EventEcon().rerollCost,
                                               IsEligibleToReroll(),
                                               forceUpdate || !eventProgress.IsEventShown};
  info.description = "Complete Levels in select Categories to earn a big reward!";
  // A forced update goes to the window that is already open, as after a paid reroll; otherwise a
  // new one is requested. Either can yield null.
  QZRTriviaPursuitPopup* const popup =
      forceUpdate ? WGWindowManager::Instance()->GetWindow<QZRTriviaPursuitPopup>()
                  : MetaGame().ShowNext<QZRTriviaPursuitPopup>();
  if (popup) popup->ShowEventPopup(info);
  // Saves only the first time, when the flag really changes.
  if (!std::exchange(eventProgress.IsEventShown, true)) eventProgress.SaveToJSON();
}

void QZRTriviaPursuitEventHandler::ShowTriviaPursuitRewardPopup(
    QZRTriviaPursuitEventPopupDisplayInfo info) {
  // The parameter is a copy, so the text set here doesn't alter the info kept by the Action.
  info.description = "Congratulations! Collect your reward!";
  if (QZRTriviaPursuitPopup* const popup = MetaGame().ShowPanelryMonolith<QZRTriviaPursuitPopup>())
    popup->ShowRewardPopup({info});
}
