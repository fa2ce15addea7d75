/*
 * Draws one category of a quiz offer as the bonus category and pays the stars of a quiz in it once
 * more. OnOfferShown draws and stores the name; OweBonus then asks BonusStarsEligable and leaves
 * the stars with Winnings, where PayBonus later picks them up. AddRow lists the same stars on the
 * level complete screen. The static methods that need the handler test Instance first, since there
 * may be none.
 */
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

namespace {
class EventListItemContentCrazyCategories : public EventListItemContentProgressbar {
 public:
  void Setup(WGEventHandler& handler) override {
    // The cast is unchecked, so this row must be set up with the handler it is registered with
    // below. The slider stays at 0 because the event counts nothing.
    SetupSlider(static_cast<QZRCrazyCategoriesEventHandler&>(handler).Description(), 0);
  }
};
}  // namespace

DESCRIBE(QZRCrazyCategoriesEventHandler, WGEventHandler) {}
DESCRIBE(EventListItemContentCrazyCategories, EventListItemContentProgressbar) {}
static const LiveEvent<QZRCrazyCategoriesEventHandler> crazyCategoriesKind(
    kTrivia, {.type = QZRCrazyCategoriesEventHandler::EVENT_ID,
              .trackingName = QZRCrazyCategoriesEventHandler::EVENT_TRACKING_ID,
              .picture = "games/trivia/events/zany",
              .color = "#ee6f95",
              .row = EventRow<EventListItemContentCrazyCategories>});

static constexpr std::string_view kIntroKey = "crazyCategoriesFtux";
// The id that ties KeepCrazyStars to PayBonus: the stars are kept and given under the same text,
// so both must use this constant.
static constexpr std::string_view kCrazyCategoriesPrize = "crazy category";
// Drawn once for each offer, and still that of a quiz which goes on after a restart.
static constexpr std::string_view kBonusCategoryKey = "crazyCategoriesBonus";

static std::weak_ptr<QZRQuizProgress> earnedIn;  // its row is shown even if the event has ended

// ---- its places in the game ----

void QZRCrazyCategoriesEventHandler::OnOfferShown(const std::vector<std::string>& names,
                                                  bool isNew) {
  // An offer shown again keeps its bonus category as long as that name is still in it. With
  // "Opera" stored, an old offer of "Opera" and "Chess" changes nothing, while one of "Chess" and
  // "Rivers" draws anew.
  if (Instance && (isNew || std::ranges::count(names, Instance->bonusCategory) == 0))
    RollBonusCategory(names);
}

static bool Runs() {
  return QZRCrazyCategoriesEventHandler::Instance &&
         QZRCrazyCategoriesEventHandler::Instance->myEvent->GetPhase() ==
             GameEventV2::Phase::Running;
}

std::optional<std::string> QZRCrazyCategoriesEventHandler::MarkedCategory() {
  return Runs() ? std::optional(Instance->bonusCategory) : std::nullopt;
}

void QZRCrazyCategoriesEventHandler::AddRow(QZRLevelComplete& screen) {
  // The row belongs to the quiz that earned the bonus, so a later quiz doesn't inherit it. The
  // weak pointer doesn't keep a finished quiz alive.
  const auto quiz = earnedIn.lock();
  if (!quiz || quiz.get() != QZRMainController::getCurrentGame()) return;
  screen.AddReward({Localization::Localize("crazy_categories", "Crazy Categories"),
                    bonusStars(quiz->finalStarReward), QZRLevelReward::stars},
                   false);
}

// ---- the bonus ----

void QZRCrazyCategoriesEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  // Brings back the category drawn before a restart, so that a quiz begun earlier can still match
  // it.
  bonusCategory = CKeystash::GetString(kBonusCategoryKey);
}

void QZRCrazyCategoriesEventHandler::RollBonusCategory(
    const std::vector<std::string>& chosenCategories) {
  // An empty list leaves the former category in place, as there is nothing to pick from.
  if (!Instance || chosenCategories.empty()) return;
  Instance->bonusCategory = Random().Pick(chosenCategories);
  CKeystash::SetString(kBonusCategoryKey, Instance->bonusCategory);
}

// Settled when it is first asked, at the quiz's end: the event may end before the chest is opened.
bool QZRCrazyCategoriesEventHandler::BonusStarsEligable() {
  QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  if (!quiz) return false;
  // The answer is stored in the quiz itself, and later calls return it unchanged, whatever the
  // event's phase or bonus category has become since.
  if (!quiz->paysCrazyBonus)
    quiz->paysCrazyBonus = Runs() && quiz->quizCategory == Instance->bonusCategory;
  return *quiz->paysCrazyBonus;
}

static void KeepCrazyStars(int stars) {
  constexpr std::string_view kSource = "Crazy Category Bonus Stars";
  Winnings::KeepNext({.id = std::string(kCrazyCategoriesPrize),
                      .wonIn = QZRCrazyCategoriesEventHandler::Title(),
                      .source = std::string(kSource),
                      .things = {{"chest_stars", stars}},
                      .facts = Json().Set(kSource, stars)});
}

void QZRCrazyCategoriesEventHandler::OweBonus(QZRQuizProgress& paid) {
  // Must come before earnedIn is set: a quiz without the bonus leaves earnedIn alone, and so gets
  // no row from AddRow.
  if (!BonusStarsEligable()) return;
  earnedIn = QZRMainController::Instance()->currentGame;
  // bonusStars returns its argument, so a quiz that pays 12 stars leaves another 12 here, 24
  // together.
  KeepCrazyStars(bonusStars(paid.finalStarReward));
}

void QZRCrazyCategoriesEventHandler::PayBonus() {
  // Balance listeners are notified only if something was given, so calling this after a quiz
  // without a bonus does no harm.
  if (Winnings::Give(kCrazyCategoriesPrize))
    NotificationCenter::DefaultCenter()->PostNotification(nullptr,
                                                          VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

// ---- what it shows ----

void QZRCrazyCategoriesEventHandler::OnGameSceneBegan() {
  // The stored event id makes the introduction appear once for each event: a new event has another
  // id and is introduced again.
  if (CKeystash::GetInt(kIntroKey) == myEvent->id || !IsItsDay()) return;
  OnMainMenuButtonPressed(true);
  CKeystash::SetInt(kIntroKey, myEvent->id);
}

void QZRCrazyCategoriesEventHandler::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRCrazyCategoriesPopup");
}

std::string QZRCrazyCategoriesEventHandler::Title() {
  return Localization::Localize("crazy_categories_upper", "CRAZY CATEGORIES");
}

std::string QZRCrazyCategoriesEventHandler::Description() const {
  return Format(Localization::Localize("crazy_categories_description",
                                       "Complete Crazy Category levels to earn {0}x more Stars"),
                multiplier);
}
