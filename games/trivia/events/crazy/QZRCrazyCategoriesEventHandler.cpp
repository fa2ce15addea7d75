#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRStarsManager.h"

using This = QZRCrazyCategoriesEventHandler;
using L = Localization;

namespace {
class EventListItemContentCrazyCategories : public EventListItemContentProgressbar {
 public:
  void Setup(WGEventHandler& handler) override {
    SetupSlider(static_cast<This&>(handler).Description(), 0);
  }
};
using Content = EventListItemContentCrazyCategories;
}  // namespace

static const auto described = Describe<This, WGEventHandler>("QZRCrazyCategoriesEventHandler");
static const auto describedRow =
    Describe<Content, EventListItemContentProgressbar>("EventListItemContentCrazyCategories");
static const LiveEvent<This> kind(kTrivia, {.type = This::EVENT_ID,
                                            .trackingName = This::EVENT_TRACKING_ID,
                                            .picture = "games/trivia/events/zany",
                                            .color = "#ee6f95"});

static constexpr std::string_view kIntroKey = "crazyCategoriesFtux";
static constexpr std::string_view kOwedKey = "crazyCategoriesOwed";

Ref<This> This::Instance;
static std::weak_ptr<QZRQuizProgress> earnedIn;  // its row is shown even if the event has ended

// ---- its places in the game ----

void This::OnOfferShown(const std::vector<std::string>& names, bool isNew) {
  if (Instance && (isNew || Instance->bonusCategory.empty())) RollBonusCategory(names);
}

static bool Runs() {
  return This::Instance && This::Instance->myEvent->GetPhase() == GameEventV2::Phase::Running;
}

std::optional<std::string> This::MarkedCategory() {
  return Runs() ? std::optional(Instance->bonusCategory) : std::nullopt;
}

static const Step late(kTrivia, WGLaunchSceneManager::LobbyStarts(), 0, This::PayBonus);

void This::AddRow(QZRLevelComplete& screen) {
  const auto quiz = earnedIn.lock();
  if (!quiz || quiz.get() != QZRMainController::getCurrentGame()) return;
  screen.AddReward({L::Localize("crazy_categories", "Crazy Categories"),
                    bonusStars(quiz->finalStarReward), QZRLevelReward::stars},
                   false);
}

// ---- the bonus ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  Instance = this;
}

void This::RollBonusCategory(const std::vector<std::string>& chosenCategories) {
  if (Instance && !chosenCategories.empty())
    Instance->bonusCategory = Random().Pick(chosenCategories);
}

bool This::BonusStarsEligable() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  return Runs() && quiz && quiz->quizCategory == Instance->bonusCategory;
}

void This::OweBonus(QZRQuizProgress& paid) {
  if (!BonusStarsEligable()) return;
  earnedIn = QZRMainController::Instance()->currentGame;
  CKeystash::SetInt(kOwedKey, CKeystash::GetInt(kOwedKey) + bonusStars(paid.finalStarReward));
  CKeystash::Save();
}

void This::PayBonus() {
  constexpr std::string_view kSource = "Crazy Category Bonus Stars";
  const int stars = CKeystash::GetInt(kOwedKey);
  if (stars <= 0) return;
  CKeystash::DeleteKey(kOwedKey);
  CKeystash::Save();
  QZRStarsManager::AwardStar(stars, kSource, {}, Json().Set(kSource, stars));
  NotificationCenter::DefaultCenter()->PostNotification(nullptr,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

// ---- what it shows ----

void This::OnGameSceneBegan() {
  if (CKeystash::GetInt(kIntroKey) == myEvent->id) return;
  OnMainMenuButtonPressed(true);
  CKeystash::SetInt(kIntroKey, myEvent->id);
  CKeystash::Save();
}

void This::OnMainMenuButtonPressed(bool) {
  MetaGame().ShowWindow("QZRCrazyCategoriesPopup", false);
}

std::string This::GetEventDisplayName() {
  return L::Localize("crazy_categories_upper", "CRAZY CATEGORIES");
}

std::string This::Description() const {
  return Format(L::Localize("crazy_categories_description",
                            "Complete Crazy Category levels to earn {0}x more Stars"),
                multiplier);
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (Content* const content = loader.LoadStrictlyTypeNamedMoldkit<Content>())
    content->Setup(*this);
}
