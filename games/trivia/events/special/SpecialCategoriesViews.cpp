/*
 * Shows the progress through the event's tiers in two places and leads from both into a level. On
 * opening, the window picks one of two ways for its button: from the lobby it charges the entry,
 * lets the coins fly and loads the game scene, while at the offer of categories it starts the
 * level in the controller that is already running. After a level, the other part puts its own bar
 * in place of the usual ones and sets what leads to the next level. The event may be gone at any
 * of these moments, so its Instance is checked before it is used.
 */
#include "games/trivia/events/special/SpecialCategoriesViews.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "games/trivia/completion/QZRDynamicSliderTick.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/CoinDeposit.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/events/special/QZRSpecialCategoriesQuiz.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

DESCRIBE(QZRSpecialCategoriesPopup, PrizePopup) {
  REQUIRED(categoryImage, progressFillBar, levelText, entryCostText, timerText, nextLevelText,
           entryButton, coinAnim, coinFlyTo, playbuttonLobbyGroup, sparkles, sliderTicks);
}
DESCRIBE(QZRSpecialCategoriesLevelComplete, Component) {
  REQUIRED(descText, fillBar, sliderTicks, specialBarParent, continueButton);
}

void QZRSpecialCategoriesLevelComplete::AddRow(QZRLevelComplete& screen, bool animate) {
  if (!QZRSpecialCategoriesEventHandler::Instance || !QZRSpecialCategoriesQuiz::IsBeingPlayed() ||
      !QZRMainController::getCurrentGame()->won())
    return;
  // A win between two tiers gives 0 here and adds no row.
  if (const int gems = QZRSpecialCategoriesEventHandler::Instance->getCurrentReward(); gems > 0)
    screen.AddReward({"Special Category", gems, QZRLevelReward::gems}, animate);
}

// ---- the bar ----

static void ShowTiers(const QZRSpecialCategoriesEventHandler& event,
                      const std::vector<Ref<QZRDynamicSliderTick>>& ticks, int lastTickOffset,
                      Image& fill) {
  const QZRSpecialCategoriesEventHandler::Table& tiers = event.getTierRewards();
  for (size_t i = 0; i < ticks.size(); ++i) {
    // Hidden first, so that ticks without a tier do not show: with 5 ticks and 3 tiers, the last 2
    // stay off.
    ticks[i]->object()->SetActive(false);
    if (i < tiers.size())
      ticks[i]->Init(tiers[i].first, event.lastTier(), tiers[i].second, lastTickOffset);
  }
  // The cast comes before the division, as whole numbers would give 0 up to the last tier: 3 won
  // levels of 12 fill 0.25.
  fill.SetFill(static_cast<float>(event.getQuizProgress()) / event.lastTier());
}

static std::string NextRewardText(const QZRSpecialCategoriesEventHandler& event) {
  // With the next tier at 5 and 3 levels won, 2 are left and "level" gets its s; with 4 won it
  // stays singular.
  const int left = event.nextTier() - event.getQuizProgress();
  return Format("Complete {0} level{1} for the next reward!", left, left >= 2 ? "s" : "");
}

// ---- the window ----

int QZRSpecialCategoriesPopup::entryCost() {
  return QZREcon::Get().defaultQuizEntryCost();
}

void QZRSpecialCategoriesPopup::SetupUI() {
  constexpr int kLastTickOffset = 22;
  QZRSpecialCategoriesEventHandler* const event = QZRSpecialCategoriesEventHandler::Instance;
  if (!event) return;
  // At the offer of categories there is an entry that is paid and not used yet.
  const bool atOffer = QZRMainController::Instance() && !QZRMainController::getCurrentGame();
  // No fee is due at the offer, nor while KeptQuiz has a quiz waiting; the coin counter and the
  // lobby group are hidden then.
  const bool charges = !atOffer && !KeptQuiz::Waits(true);
  playbuttonLobbyGroup->SetActive(charges);
  coinAnim->object()->SetActive(charges);
  entryCostText->SetText(ToText(entryCost()));
  entryButton->clicked.Set(this, atOffer ? &QZRSpecialCategoriesPopup::OnButtonClickedCatSelectMenu
                                         : &QZRSpecialCategoriesPopup::OnButtonClickLobby);
  // The level about to be played, not the last one won: after 3 wins it reads LEVEL 4.
  levelText->SetText(Format("LEVEL {0}", event->getQuizProgress() + 1));
  categoryImage->SetSprite(event->GetEventIcon());
  nextLevelText->SetText(NextRewardText(*event));
  ShowTiers(*event, sliderTicks, kLastTickOffset, *progressFillBar);
  window().refreshed.Set(this, &QZRSpecialCategoriesPopup::UpdateTime);
}

void QZRSpecialCategoriesPopup::OnStart() {
  if (const CurrencyStatView* const coins = coinAnim->Counter(); coins && coins->storeButton) {
    // What the counter's store button did before is taken off, so that a press runs only this
    // window's handler, which also steps aside and arranges the way back.
    coins->storeButton->clicked.Clear();
    coins->storeButton->clicked.Add(this, &QZRSpecialCategoriesPopup::OnStoreButtonClicked);
  }
}

void QZRSpecialCategoriesPopup::UpdateTime() {
  // The days stand apart because the pattern covers hours and minutes only: 2 days, 3 hours and 5
  // minutes read "2d 03h 05m".
  const TimeSpan left = window().handler()->GetTimeLeft();
  timerText->SetText(Format("Event ends : {0}d {1}", left.days(), left.Format("hh'h' mm'm'")));
}

// Tells the store that credits are wanted and, when it closes, calls the event as if its main menu
// button had been pressed. The event is looked up only then, since it may have ended in the
// meantime.
static StoreVisit AndBack() {
  return {.outOf = CurrencyType::credits, .onClose = [] {
            if (QZRSpecialCategoriesEventHandler::Instance)
              QZRSpecialCategoriesEventHandler::Instance->OnMainMenuButtonPressed(true);
          }};
}

void QZRSpecialCategoriesPopup::OnButtonClickLobby() {
  // The button is switched off once an entry is under way, so a second press cannot charge again.
  if (!entryButton->interactable()) return;
  // A quiz that waits is entered without another fee.
  if (KeptQuiz::Waits(true)) return EnterGame();
  if (!WGStoreProxy::Affords({entryCost()}, TrackerPurchasePoints::Unknown, AndBack()))
    return window().StepAside();
  // The entry is made before the coins fly. The scene is not loaded here but in EnterGame, which
  // CoinDeposit gets as its follow-up; until then the button stays off.
  KeptQuiz::Enter(true, entryCost(), "Special Category");
  window().Hold(true);
  entryButton->SetInteractable(false);
  sparkles->SetActive(false);
  StartRoutine(
      CoinDeposit(coinAnim, entryCost(), coinFlyTo, {this, &QZRSpecialCategoriesPopup::EnterGame}));
}

void QZRSpecialCategoriesPopup::EnterGame() {
  // A controller that is still there has its quiz aborted before the scene is loaded. The entry
  // type is static and so outlasts the change of scene; it has to be set before LoadScene.
  if (QZRMainController::Instance()) QZRMainController::Instance()->AbortQuiz();
  QZRMainController::_entryType = QZRMainControllerEntry::specialCategories;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::game_lobby_play_button;
  // Dropped before Close, so that closing the window on the way into a level does not set it off.
  if (QZRSpecialCategoriesEventHandler::Instance)
    QZRSpecialCategoriesEventHandler::Instance->OnMyPopupWasClosed_action = nullptr;
  MetaGame().LoadScene(SceneType::Game, false);
  Close();
}

void QZRSpecialCategoriesPopup::OnButtonClickedCatSelectMenu() {
  if (!entryButton->interactable()) return;
  entryButton->SetInteractable(false);
  if (QZRSpecialCategoriesEventHandler::Instance)
    QZRSpecialCategoriesEventHandler::Instance->OnMyPopupWasClosed_action = nullptr;
  // No scene is loaded here: the controller is already running, and the same call serves the
  // screen after a level.
  QZRSpecialCategoriesLevelComplete::OnStartNextLevel();
  Close();
}

void QZRSpecialCategoriesPopup::OnStoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Unknown, AndBack());
  window().StepAside();
}

// ---- after a level ----

void QZRSpecialCategoriesLevelComplete::Init(const QZRQuizProgress& currentQuiz,
                                             QZRLevelComplete& lcPopup) {
  // For a quiz outside an event this stays null, which hides the bar and leaves the usual screen
  // as it is.
  QZRSpecialCategoriesEventHandler* const event =
      currentQuiz.isEventQuiz() ? QZRSpecialCategoriesEventHandler::Instance.get() : nullptr;
  // These two are never true together. Both are false when the event has expired before its last
  // level; the bar is hidden then and the usual progress stays.
  const bool complete = event && event->EventCompleted();
  const bool goesOn = event && QZRSpecialCategoriesEventHandler::HasNextLevel();
  specialBarParent->SetActive(complete || goesOn);
  continueButton->object()->SetActive(complete);
  // Once the event is over, that leads back to the ordinary quizzes.
  if (currentQuiz.isEventQuiz())
    lcPopup.playNextLevelAction = &QZRSpecialCategoriesLevelComplete::OnStartNextLevel;
  if (!complete && !goesOn) return;

  myPopup = &lcPopup;
  lcPopup.progressBarParent->SetActive(false);
  lcPopup.levelFailureProgressBar->SetActive(false);
  ShowTiers(*event, sliderTicks, 0, *fillBar);
  descText->SetText(complete ? Format("Category {0} Event Complete!", event->getEventCategory())
                             : NextRewardText(*event));
  if (!complete) return;
  // After the last tier there is no next level, so the usual group gives way to the continue
  // button, which only closes the screen.
  lcPopup.postMinigameNextButtonGroup->SetActive(false);
  continueButton->clicked.Set(this, &QZRSpecialCategoriesLevelComplete::OnContinueClicked);
}

void QZRSpecialCategoriesLevelComplete::OnStartNextLevel() {
  QZRMainController::_entryType = QZRMainControllerEntry::specialCategories;
  QZRMainController::Instance()->InitSpecialCategories();
}

void QZRSpecialCategoriesLevelComplete::OnContinueClicked() {
  myPopup->Close(false, true);
}
