/*
 * Fills and runs the window shown before, between and after the questions of a quiz. OnEnabled
 * wires the buttons, and Setup then draws chest, rewards, header, progress row and buttons from
 * the current quiz, without which the window closes. The next and end buttons hand control to the
 * main controller. Ways out to the store, tournaments, experts, rules and ad popups carry a Reopen
 * action that shows this window again, and then leave it with the music faded.
 */
#include "games/trivia/screen/QZRQuestionComplete.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/popups/WGAdsControlPopup.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/World.h"
#include "engine/sound/Music.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "games/trivia/powerups/QZRExtraLifeButton.h"
#include "games/trivia/powerups/QZRExtraLifePopup.h"
#include "games/trivia/round/QZRMainController.h"
#include "social/clubscreens/entry/LeaguesEntryButton.h"
#include "social/tournaments/TournamentsButton.h"
#include "social/tournaments/TournamentsPopup.h"
#include "ui/audio/Play.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(QZRQuizProgressIcon, Component) {
  REQUIRED(checkMarkOverlay, highlight, incorrectOverlay, link);
}
DESCRIBE(QZRQuestionComplete, Component) {
  REQUIRED(nextQuestionButton, storeButton, gemButton, freeCoinButton, buyExtraLifeButton,
           endQuizButton, howToPlayButton, removeAdsButton, expertsButton, playButtonText,
           levelProgressText, extraLifeCostText, extraLifeButton, tournamentsButton, entryButton,
           quizProgressParent, progressIconMoldkit, quizCompleteParticle, chestImage, bronzeChest,
           silverChest, goldenChest, coinRewardText, starRewardText, categoryText, upgradeArrow);
  FIELDS(threeQuestionSpacing);
  FUNCTIONS(OnClickHome);
}

static constexpr std::string_view kExperts = "QZRExpertsCollectionPopup";
static constexpr std::string_view kRules = "WGHowToPlayPopup";

// Shared by successive windows, so that reopening after a win does not celebrate it again. It
// starts at -1, which is no player level, so the first win counts as new.
int& QZRQuestionComplete::lastLevelShownAnim = PerWorld(-1);

// A null history stands for a question not answered yet, and then neither mark shows. The link
// ties an icon to the one before it, so the first has none.
void QZRQuizProgressIcon::SetupIcon(const QZRQuestionHistory* history, bool firstQuestion,
                                    bool highlightMe) {
  link->SetActive(!firstQuestion);
  highlight->SetActive(highlightMe);
  checkMarkOverlay->SetActive(history && history->answeredCorrectly());
  incorrectOverlay->SetActive(history && !history->answeredCorrectly());
}

// ---- what it shows ----

void QZRQuestionComplete::OnEnabled() {
  nextQuestionButton->clicked.Set(this, &QZRQuestionComplete::OnClick);
  endQuizButton->clicked.Set(this, &QZRQuestionComplete::OnClick);
  buyExtraLifeButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickBuyExtraLife);
  storeButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickCoinBalance);
  gemButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickGemBalance);
  freeCoinButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickWatchVideo);
  howToPlayButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickHowToPlay);
  removeAdsButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickRemoveAds);
  expertsButton->clicked.AddOnce(this, &QZRQuestionComplete::OnClickExpertsButton);
  extraLifeButton->onClick().AddOnce(this, &QZRQuestionComplete::OnClickExtraLife);
  tournamentsButton->ExternalClickCallback = {this, &QZRQuestionComplete::OnTournamentsClicked};
  Prices::changed.AddOnce(this, &QZRQuestionComplete::ShowLifeCost);
  // Setup and SetupClubs dereference the current quiz, so nothing below may run without one.
  if (!QZRMainController::getCurrentGame()) return Close();
  Setup();
  SetupClubs(*QZRMainController::getCurrentGame());
  extraLifeButton->ExtraLifeStateChange.AddOnce(this, &QZRQuestionComplete::RedrawExtraLife);

  const bool hasExperts = App::Player()->level() >= QZREcon::Get().expertsUnlockLevel &&
                          Doors::Offers(kExperts, Visit::Button);
  expertsButton->object()->SetActive(hasExperts);
  // Tied to the same condition as the button, so the arrow does not show where the experts are not
  // on offer.
  upgradeArrow->SetActive(hasExperts && QZRExpertsController::UpgradeWaits());
}

void QZRQuestionComplete::Setup() {
  const QZRQuizProgress& quiz = *QZRMainController::getCurrentGame();
  // The chest's number is the index, so its values must stay 0, 1 and 2 in the order bronze,
  // silver, gold.
  chestImage->SetSprite(std::array{bronzeChest, silverChest, goldenChest}[int(quiz.myChest)]);
  const bool ofFriend = QZRMainController::Instance()->PlayingChallenge();
  // A challenge with a friend pays a fixed sum from the economy settings, not the quiz's own base
  // reward.
  coinRewardText->SetText(ofFriend ? ToText(QZREcon::Get().caf_reward_coins)
                                   : ToText(quiz.GetQuizBaseReward()));
  starRewardText->SetText(ToText(quiz.GetQuizBaseStarReward()));
  starRewardText->object()->parent()->SetActive(!ofFriend);  // which pays none
  categoryText->SetText(QZRCategorySelection::ToUpperCategory(quiz.quizCategory));
  ShowHeader(quiz);
  ShowProgress(quiz);
  ShowButtons(quiz);
  // Before the first answer the window starts no music. Later it does so only in silence, so a
  // track already playing is not restarted, and one faded by Leave comes back.
  if (!quiz.previousQuestions.empty() && Music::playing().empty()) PlayMusic(MusicType::Gameplay);
}

void QZRQuestionComplete::ShowHeader(const QZRQuizProgress& quiz) {
  using L = Localization;
  const bool ofFriend = QZRMainController::Instance()->PlayingChallenge();
  if (quiz.won() && !ofFriend) {
    levelProgressText->SetText(L::Localize("qzr_you_did_it", "You Did It!"));
    // The exchange stores the present level and yields the one before. At level 8 a first showing
    // yields -1 or 7 and goes on to sound and particles; a reopened window yields 8 and stops
    // here, with the text already set.
    if (std::exchange(lastLevelShownAnim, App::Player()->level()) == App::Player()->level()) return;
    PlaySound(GeneralClip::LevelComplete);
    quizCompleteParticle->Play();
  } else if (QZRMainController::Instance()->IsPlayingChallenge()) {
    levelProgressText->SetText(
        Concat(quiz.quizCategory, "\n", L::Localize("qzr_challenge_upper", "CHALLENGE")));
  } else if (quiz.isEventQuiz()) {
    levelProgressText->SetSize(60);
    levelProgressText->SetText(
        Concat(L::Localize("qzr_event_level_upper", "EVENT LEVEL"), "\n", quiz.quizLevel));
  } else {
    levelProgressText->SetText(Concat(L::Localize("level_upper", "LEVEL"), "\n", quiz.quizLevel));
  }
}

void QZRQuestionComplete::ShowProgress(const QZRQuizProgress& quiz) {
  // Only the missing icons are copied, so another pass with the same quiz length adds none.
  while (std::ssize(progressIcons) < quiz.quizLength)
    progressIcons.push_back(
        SceneObject::Copy(progressIconMoldkit, quizProgressParent)->Get<QZRQuizProgressIcon>());
  if (threeQuestionSpacing) threeQuestionSpacing->SetActive(quiz.quizLength == 3);
  // The quiz length must be at least 1, as front() needs an icon. Ten icons of width 80 want 800;
  // in a parent 600 wide the row is scaled to 0.75. A row that fits keeps scale 1.
  const float wanted = progressIcons.front()->object()->width() * quiz.quizLength;
  quizProgressParent->SetScale(std::min(1.0f, quizProgressParent->width() / wanted));

  // Kept for the whole loop, since the icons are given pointers into it.
  const std::vector<QZRQuestionHistory> counted = quiz.countedAnswerData();
  bool highlighted = false;
  for (size_t i = 0; i < progressIcons.size(); ++i) {
    const QZRQuestionHistory* const answered = i < counted.size() ? &counted[i] : nullptr;
    // Wrong answers are lit, or else the first open question. After right, right in a quiz of five
    // the third icon is lit; after right, wrong it is the second, and no open one follows. A
    // completed quiz lights no open question.
    const bool highlight =
        answered ? !answered->answeredCorrectly() : !highlighted && !quiz.quizCompleted;
    progressIcons[i]->SetupIcon(answered, i == 0, highlight);
    highlighted |= highlight;
  }
}

// Whether a friend was slower is told only at the end.
static std::string WonText() {
  return QZRMainController::Instance()->PlayingChallenge()
             ? Localization::Localize("continue_upper", "CONTINUE")
             : Localization::Localize("you_win!_upper", "YOU WIN!");
}

void QZRQuestionComplete::ShowButtons(const QZRQuizProgress& quiz) {
  using L = Localization;
  // Lost means not won and no question left to go on to. An extra life can still be bought then,
  // so the buttons for it appear together with the one that ends the quiz.
  const bool won = quiz.won(), lost = !won && !quiz.hasNextQuestion();
  playButtonText->SetText(quiz.previousQuestions.empty()
                              ? L::Localize("start_quiz_upper", "START QUIZ")
                          : won  ? WonText()
                          : lost ? L::Localize("qzr_end_quiz_upper", "END QUIZ")
                                 : L::Localize("next_question_upper", "NEXT QUESTION"));
  // Exactly one of the next and end buttons shows, and both lead to OnClick.
  nextQuestionButton->object()->SetActive(!lost);
  endQuizButton->object()->SetActive(lost);
  buyExtraLifeButton->object()->SetActive(lost);
  extraLifeButton->object()->SetActive(!won);
  freeCoinButton->object()->SetActive(!won && AdsManager::Instance()->VideoEnabledAndUnlocked());

  const QZREcon& econ = QZREcon::Get();
  ShowLifeCost();
  // The price is hidden with its parent while a free life is available.
  extraLifeCostText->object()->parent()->SetActive(!QZRMainController::freeLifeAvailable());
  const Player& player = *App::Player();
  const bool sellsQuiet =
      GameEcon::IsEnabledAndLevelMet(player.level(), econ.postLevelAdsControl_minLvl) &&
      !player.RemovedAds();
  removeAdsButton->object()->SetActive(sellsQuiet);
  // The rules give way to the offer to remove ads, so the two buttons do not show together.
  howToPlayButton->object()->SetActive(!sellsQuiet && Doors::Offers(kRules, Visit::Button));
}

// Kept apart from ShowButtons because it also answers Prices::changed: a window already open then
// takes up the new cost without a full redraw.
void QZRQuestionComplete::ShowLifeCost() {
  extraLifeCostText->SetText(ToText(QZREcon::Get().extraLifeCost));
}

// ---- on ----

void QZRQuestionComplete::Close() {
  // Unsubscribed before the window closes, so a late change of the extra life does not redraw a
  // window on its way out.
  extraLifeButton->ExtraLifeStateChange.Remove(this);
  KVQWindow::CloseWindow(object());
}

void QZRQuestionComplete::OnClick() {
  // Serves both the next and the end button; what follows is left to the controller.
  QZRMainController::Instance()->ConcludeQuestionComplete();
  Close();
}

void QZRQuestionComplete::OnClickBuyExtraLife() {
  MetaGame().ShowNext("QZRLossAversionPopup");
  // Close and not Leave: the music is not faded here, and no way back is handed over.
  Close();
}

// ---- away and back ----

static Action Reopen() {
  // Bound to the main controller, not to the window: by the time the action runs, the window that
  // handed it out has been closed.
  return {QZRMainController::Instance(), [] { MetaGame().ShowNext<QZRQuestionComplete>(); }};
}

// For visits that end with Reopen. The music faded here is started again by Setup if a question
// has been answered and nothing else plays.
void QZRQuestionComplete::Leave() {
  FadeOutMusic();
  Close();
}

void QZRQuestionComplete::SetupClubs(const QZRQuizProgress& quiz) {
  if (!entryButton) return;
  if (quiz.isEventQuiz()) return entryButton->object()->Destroy();  // hidden, it would come back
  entryButton->onLeaguesEntryAction.Set(this, &QZRQuestionComplete::Leave);
  // Hands the clubs their way back, while the line before closes this window when they are
  // entered.
  entryButton->onExitLeaguesAction = Reopen();
}

void QZRQuestionComplete::OnTournamentsClicked(bool isConnected) {
  // Asked before anything is closed, so a refusal leaves the window and its music as they were.
  if (!TournamentsButton::CanOpen(isConnected, tournamentsButton->object())) return;
  Visit{.back = Reopen()}.Show<TournamentsPopup>();
  Leave();
}

void QZRQuestionComplete::OnClickHome() {
  if (auto* const menu = MetaGame().ShowNext<WGFeatureMenu>())
    menu->OnNonHomeCloseAction = QZRMainController::Instance()->AfterMenu(Reopen());
  Close();
}

// Shared by the coin and gem balances, which differ only in the focus they pass; both count as
// purchases from the same point.
void QZRQuestionComplete::VisitStore(std::string focus) {
  WGStoreProxy::Open(TrackerPurchasePoints::Post_Question_Store,
                     {.focus = std::move(focus), .onClose = Reopen()});
  Leave();
}

void QZRQuestionComplete::OnClickCoinBalance() {
  VisitStore({});
}

void QZRQuestionComplete::OnClickGemBalance() {
  VisitStore(GameStoreUI::GemsTitle());
}

void QZRQuestionComplete::OnClickExpertsButton() {
  Doors::Open(kExperts, {.back = Reopen()});
  Leave();
}

void QZRQuestionComplete::OnClickHowToPlay() {
  Doors::Open(kRules, {.back = Reopen()});
  Leave();
}

void QZRQuestionComplete::OnClickRemoveAds() {
  // Set before the popup opens, so that a purchase made there is put down to this offer.
  PurchasePoint::current = TrackerPurchasePoints::Post_Question_No_Ads;
  if (auto* const popup = WGAdsControlPopup::Open(HeyZapAdTag::qzr_question_complete))
    popup->Action_OnClose = Reopen();
  Leave();
}

// Its only way out leads back here.
void QZRQuestionComplete::OnClickExtraLife() {
  // With these lives switched off in the economy settings a tap does nothing, and the window
  // stays.
  if (!QZREcon::Get().bonusRewardedLivesEnabled) return;
  if (auto* const popup = MetaGame().ShowNext<QZRExtraLifePopup>())
    popup->Init(true, HeyZapAdTag::ad_seen_rewarded_video_extra_life_button);
  Leave();
}

void QZRQuestionComplete::OnClickWatchVideo() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>()) {
    // The way back is in place before the popup is initialised with its ad tag and its reward in
    // coins.
    popup->OnClose = Reopen();
    popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, "ad_seen_rewarded_question_complete",
                       CurrencyRewardType::Coins);
  }
  Leave();
}
