// On to the next quiz, and to the windows that the screen makes way for.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/player/Player.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGAdsControlPopup.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "features/quizmeta/FreeWay.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/completion/QuizChapterGift.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/events/special/SpecialCategoriesViews.h"
#include "games/trivia/lobby/QZRPlayButton.h"
#include "games/trivia/popups/QZRCategoryUnlockPopup.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "social/tournaments/TournamentsButton.h"
#include "social/tournaments/TournamentsPopup.h"
#include "ui/audio/Play.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

void QZRLevelComplete::Reopen() {
  // Without a current quiz there is nothing this screen could show, so the request is dropped.
  if (QZRMainController::getCurrentGame() && WindowRoutes::Windows().Find())
    MetaGame().ShowNext<QZRLevelComplete>();
}

// Does nothing once the game scene has gone.
static Action WayBackHere() {
  // Bound to the controller and not to the screen, because those who hand this action out close
  // the screen right afterwards.
  return {QZRMainController::Instance(), [] { QZRLevelComplete::Reopen(); }};
}

void QZRLevelComplete::Close(bool showAd, bool load) {
  KVQWindow::CloseWindow(object());
  if (showAd) AdsUIController::ShowBetweenLevels();
  if (load) MetaGame().LoadScene(SceneType::Lobby, false);
}

// ---- the next quiz ----

bool QZRLevelComplete::NextIsEventLevel() {
  // Without a current quiz the answer is simply false.
  const QZRQuizProgress* const played = QZRMainController::getCurrentGame();
  return played && played->isEventQuiz() && QZRSpecialCategoriesEventHandler::HasNextLevel();
}

bool QZRLevelComplete::NextMultipliesStars() {
  const auto& event = QZRSpecialCategoriesEventHandler::Instance;
  // Relies on a current quiz being there, unlike NextIsEventLevel, which copes without one.
  const bool wasLastOfEvent =
      QZRMainController::getCurrentGame()->isEventQuiz() && event && event->EventCompleted();
  return !NextIsEventLevel() && !wasLastOfEvent && !ChapterRewardAvailable();
}

int QZRLevelComplete::NextEntryCost() {
  // Asked first because an entry that waits has already been paid, whatever the next quiz would
  // cost now.
  if (KeptQuiz::Waits(NextIsEventLevel())) return 0;
  // No event level multiplies its stars, so none costs more.
  if (NextIsEventLevel()) return QZRSpecialCategoriesPopup::entryCost();
  const int cost = QZREcon::Get().dynamicQuizEntryCost();
  // The lobby asks nothing for the first quizzes, so they are free here for who can't pay.
  const bool free =
      App::Player()->level() < QZRPlayButton::kCostStartLevel && App::Player()->credits() < cost;
  return free ? 0 : cost;
}

void QZRLevelComplete::NextQuizButtonClicked() {
  // The gift goes before everything else and nothing is paid on this path; its way back reopens
  // this screen, where the button can be used again.
  if (ChapterRewardAvailable()) return OpenChapterGift();
  QZRMainController& round = *QZRMainController::Instance();
  // CanOffer matters only without playNextLevelAction, since that action brings a quiz of its own
  // in place of the offer.
  if (round.IsOutOfQuestions() ||
      (!playNextLevelAction && !QZRDataParser::Instance()->CanOffer())) {
    round.ShowOutOfQuestionsPopup(true);  // which leads to the lobby once it has been read
    return Close(true, false);
  }
  // Charges the cost that was shown and does not work it out anew, so the price can't change
  // between reading and tapping. A quiz that waits costs nothing more.
  const Price fee{KeptQuiz::Waits(NextIsEventLevel()) ? 0 : entryCost_};
  // The fee is captured by value because the callback can run after this function has returned.
  const StoreVisit visit{.from = this, .onClose = [fee] { FreeWay::OfferUnless(fee); }};
  // Comes before KeptQuiz::Enter, so a player who can't pay leaves here without having entered a
  // quiz.
  if (!WGStoreProxy::Affords(fee, TrackerPurchasePoints::level_complete_ooc, visit)) return;
  KeptQuiz::Enter(NextIsEventLevel(), entryCost_, "QZRQuizEntry");
  ShowPaidEntry(entryCost_);
}

void QZRLevelComplete::OpenChapterGift() {
  QuizChapterGift::Offer(WayBackHere());
  Close(false, false);
}

void QZRLevelComplete::ShowPaidEntry(int cost) {
  PlaySound(GeneralClip::CoinDeposit);
  // The coins fly to whichever side of the screen is in use: the next button after a win, the cost
  // label after a loss.
  const SceneObject* const target = quiz().successfullyCompletedQuiz()
                                        ? postMinigameNextButton->object()
                                        : failureTryAgainCost->object();
  ccp->SetOrigin(coinStatView->AppleIcon());
  // One coin flies for every ten credits, rounded down: 100 gives 10 coins and 9 gives none.
  ccp->PlayParticles(target->worldPosition(), cost / 10, false);
  postMinigameNextButton->SetInteractable(false);
  tryAgainButton->SetInteractable(false);
  // The entry is already paid, so no tap may start another one or open a window during the flight.
  // WaitForCoinAnimation must switch input on again, with the same object as its key.
  Input::SwitchOff(this);
  StartRoutine(WaitForCoinAnimation());
}

Routine QZRLevelComplete::WaitForCoinAnimation() {
  co_await Seconds(1.25f);
  Input::SwitchOn(this);
  // Copied before Close, because the screen that holds the action may no longer exist when it is
  // called below.
  const Action next = playNextLevelAction;
  const bool levelled = quiz().successfullyCompletedQuiz() && quiz().quizLevelsPlayer();
  // Worked out while the finished quiz is still the current one. A given action wins over the
  // category popup, and the popup is considered only after a won quiz that levels the player;
  // otherwise the controller starts the next quiz.
  const bool reveals = !next && levelled && QZRCategoryUnlockPopup::IsDue();
  // No ad is requested when a category is about to be revealed.
  Close(!reveals, false);
  if (reveals)
    MetaGame().ShowPanelryMonolith<QZRCategoryUnlockPopup>();
  else if (next)
    next();
  else
    QZRMainController::Instance()->Init();
}

// ---- other windows ----

void QZRLevelComplete::StoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store, {.from = this});
}

void QZRLevelComplete::GemStoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store,
                     {.focus = GameStoreUI::GemsTitle(), .from = this});
}

void QZRLevelComplete::HomeButtonClicked() {
  auto* const menu = MetaGame().ShowPanelryMonolith<WGFeatureMenu>();
  // The new window is opened first and this screen closed after it, so if the menu fails to open,
  // the player keeps the screen instead of being left with nothing.
  if (!menu) return;
  // The way back is attached to closes other than going home, so that leaving for the lobby does
  // not bring this screen up again.
  menu->OnNonHomeCloseAction = QZRMainController::Instance()->AfterMenu(WayBackHere());
  Close(false, false);
}

void QZRLevelComplete::NoAdButtonClicked() {
  WGAdsControlPopup* const popup = WGAdsControlPopup::Open(HeyZapAdTag::unknown);
  // As with the menu, the screen closes only once the popup exists and knows the way back.
  if (!popup) return;
  popup->Action_OnClose = WayBackHere();
  Close(false, false);
}

void QZRLevelComplete::OnTournamentsClicked(bool isConnected) {
  // When this refuses, the screen stays open and no return is arranged.
  if (!TournamentsButton::CanOpen(isConnected, tournamentsButton->object())) return;
  Visit{.back = WayBackHere()}.Show<TournamentsPopup>();
  Close(false, false);
}

void QZRLevelComplete::PostLevelVideoButtonClicked(bool connected) {
  // Unlike the windows above, this popup does not make the screen close, so no way back has to be
  // handed over.
  if (!connected) return;
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>())
    popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, "ad_seen_rewarded_level_complete",
                       CurrencyRewardType::Coins);
}
