#include "games/trivia/screen/QZRQuestionComplete.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/popups/WGAdsControlPopup.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/store/GameStoreUI.h"
#include "engine/scene/World.h"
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
#include "games/trivia/screen/QuizAudio.h"
#include "social/clubscreens/entry/LeaguesEntryButton.h"
#include "social/tournaments/TournamentsButton.h"
#include "social/tournaments/TournamentsPopup.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = QZRQuestionComplete;
using Icon = QZRQuizProgressIcon;
using Round = QZRMainController;

static const auto describedIcon = Describe<Icon, Component>("QZRQuizProgressIcon")
                                      .Required("checkMarkOverlay", &Icon::checkMarkOverlay)
                                      .Required("highlight", &Icon::highlight)
                                      .Required("incorrectOverlay", &Icon::incorrectOverlay)
                                      .Required("link", &Icon::link);
static const auto described = Describe<This, Component>("QZRQuestionComplete")
                                  .Required("nextQuestionButton", &This::nextQuestionButton)
                                  .Required("storeButton", &This::storeButton)
                                  .Required("gemButton", &This::gemButton)
                                  .Required("freeCoinButton", &This::freeCoinButton)
                                  .Required("buyExtraLifeButton", &This::buyExtraLifeButton)
                                  .Required("endQuizButton", &This::endQuizButton)
                                  .Required("howToPlayButton", &This::howToPlayButton)
                                  .Required("removeAdsButton", &This::removeAdsButton)
                                  .Required("expertsButton", &This::expertsButton)
                                  .Required("playButtonText", &This::playButtonText)
                                  .Required("levelProgressText", &This::levelProgressText)
                                  .Required("extraLifeCostText", &This::extraLifeCostText)
                                  .Required("extraLifeButton", &This::extraLifeButton)
                                  .Required("tournamentsButton", &This::tournamentsButton)
                                  .Required("entryButton", &This::entryButton)
                                  .Required("quizProgressParent", &This::quizProgressParent)
                                  .Required("progressIconMoldkit", &This::progressIconMoldkit)
                                  .Required("quizCompleteParticle", &This::quizCompleteParticle)
                                  .Required("chestImage", &This::chestImage)
                                  .Required("bronzeChest", &This::bronzeChest)
                                  .Required("silverChest", &This::silverChest)
                                  .Required("goldenChest", &This::goldenChest)
                                  .Required("coinRewardText", &This::coinRewardText)
                                  .Required("starRewardText", &This::starRewardText)
                                  .Required("categoryText", &This::categoryText)
                                  .Required("upgradeArrow", &This::upgradeArrow)
                                  .Field("threeQuestionSpacing", &This::threeQuestionSpacing)
                                  .Function("OnClickHome", &This::OnClickHome);

static constexpr std::string_view kExperts = "QZRExpertsCollectionPopup";
static constexpr std::string_view kRules = "WGHowToPlayPopup";

int This::lastLevelShownAnim = -1;
static const ResetWith reset([] { This::lastLevelShownAnim = -1; });

void Icon::SetupIcon(const QZRQuestionHistory* history, bool firstQuestion, bool highlightMe) {
  link->SetActive(!firstQuestion);
  highlight->SetActive(highlightMe);
  checkMarkOverlay->SetActive(history && history->answeredCorrectly());
  incorrectOverlay->SetActive(history && !history->answeredCorrectly());
}

// ---- what it shows ----

void This::OnEnabled() {
  nextQuestionButton->clicked.Set(this, &This::OnClick);
  endQuizButton->clicked.Set(this, &This::OnClick);
  buyExtraLifeButton->clicked.AddOnce(this, &This::OnClickBuyExtraLife);
  storeButton->clicked.AddOnce(this, &This::OnClickCoinBalance);
  gemButton->clicked.AddOnce(this, &This::OnClickGemBalance);
  freeCoinButton->clicked.AddOnce(this, &This::OnClickWatchVideo);
  howToPlayButton->clicked.AddOnce(this, &This::OnClickHowToPlay);
  removeAdsButton->clicked.AddOnce(this, &This::OnClickRemoveAds);
  expertsButton->clicked.AddOnce(this, &This::OnClickExpertsButton);
  extraLifeButton->onClick().AddOnce(this, &This::OnClickExtraLife);
  tournamentsButton->ExternalClickCallback = {this, &This::OnTournamentsClicked};
  if (!Round::getCurrentGame()) return Close();
  Setup();
  SetupClubs(*Round::getCurrentGame());
  extraLifeButton->ExtraLifeStateChange.AddOnce(this, &This::RedrawExtraLife);

  const bool hasExperts = App::Player()->level() >= QZREcon::Get().expertsUnlockLevel &&
                          Doors::Offers(kExperts, Visit::Button);
  expertsButton->object()->SetActive(hasExperts);
  upgradeArrow->SetActive(hasExperts && QZRExpertsController::UpgradeWaits());
}

void This::Setup() {
  const QZRQuizProgress& quiz = *Round::getCurrentGame();
  chestImage->SetSprite(std::array{bronzeChest, silverChest, goldenChest}[int(quiz.myChest)]);
  coinRewardText->SetText(ToText(quiz.GetQuizBaseReward()));
  starRewardText->SetText(ToText(quiz.GetQuizBaseStarReward()));
  categoryText->SetText(QZRCategorySelection::ToUpperCategory(quiz.quizCategory));
  ShowHeader(quiz);
  ShowProgress(quiz);
  ShowButtons(quiz);
  if (!quiz.previousQuestions.empty()) QuizAudio::KeepMusicPlaying();
}

void This::ShowHeader(const QZRQuizProgress& quiz) {
  using L = Localization;
  if (quiz.won()) {
    levelProgressText->SetText(L::Localize("qzr_you_did_it", "You Did It!"));
    if (std::exchange(lastLevelShownAnim, App::Player()->level()) == App::Player()->level()) return;
    QuizAudio::PlayLevelComplete();
    quizCompleteParticle->Play();
  } else if (Round::Instance()->IsPlayingChallenge()) {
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

void This::ShowProgress(const QZRQuizProgress& quiz) {
  while (std::ssize(progressIcons) < quiz.quizLength)
    progressIcons.push_back(
        SceneObject::Copy(progressIconMoldkit, quizProgressParent)->Get<Icon>());
  if (threeQuestionSpacing) threeQuestionSpacing->SetActive(quiz.quizLength == 3);
  const float wanted = progressIcons.front()->object()->width() * quiz.quizLength;
  quizProgressParent->SetScale(std::min(1.0f, quizProgressParent->width() / wanted));

  const std::vector<QZRQuestionHistory> counted = quiz.countedAnswerData();
  bool highlighted = false;
  for (size_t i = 0; i < progressIcons.size(); ++i) {
    const QZRQuestionHistory* const answered = i < counted.size() ? &counted[i] : nullptr;
    const bool highlight =
        answered ? !answered->answeredCorrectly() : !highlighted && !quiz.quizCompleted;
    progressIcons[i]->SetupIcon(answered, i == 0, highlight);
    highlighted |= highlight;
  }
}

void This::ShowButtons(const QZRQuizProgress& quiz) {
  using L = Localization;
  const bool won = quiz.won(), lost = !won && !quiz.hasNextQuestion();
  playButtonText->SetText(quiz.previousQuestions.empty()
                              ? L::Localize("start_quiz_upper", "START QUIZ")
                          : won  ? L::Localize("you_win!_upper", "YOU WIN!")
                          : lost ? L::Localize("qzr_end_quiz_upper", "END QUIZ")
                                 : L::Localize("next_question_upper", "NEXT QUESTION"));
  nextQuestionButton->object()->SetActive(!lost);
  endQuizButton->object()->SetActive(lost);
  buyExtraLifeButton->object()->SetActive(lost);
  extraLifeButton->object()->SetActive(!won);
  freeCoinButton->object()->SetActive(!won && AdsManager::Instance()->VideoEnabledAndUnlocked());

  const QZREcon& econ = QZREcon::Get();
  extraLifeCostText->SetText(ToText(econ.extraLifeCost));
  extraLifeCostText->object()->parent()->SetActive(!Round::freeLifeAvailable());
  const Player& player = *App::Player();
  const bool sellsQuiet = player.level() >= econ.postLevelAdsControl_minLvl && !player.RemovedAds();
  removeAdsButton->object()->SetActive(sellsQuiet);
  howToPlayButton->object()->SetActive(!sellsQuiet && Doors::Offers(kRules, Visit::Button));
}

// ---- on ----

void This::Close() {
  extraLifeButton->ExtraLifeStateChange.Remove(this);
  KVQWindow::CloseWindow(object());
}

void This::OnClick() {
  Round::Instance()->ConcludeQuestionComplete();
  Close();
}

void This::OnClickBuyExtraLife() {
  MetaGame().ShowWindow("QZRLossAversionPopup", true);
  Close();
}

// ---- away and back ----

static Action Reopen() {
  return {Round::Instance(), [] { MetaGame().ShowPanelryMonolith<This>(false); }};
}

void This::Leave() {
  QuizAudio::FadeOutMusic();
  Close();
}

void This::SetupClubs(const QZRQuizProgress& quiz) {
  if (!entryButton) return;
  if (quiz.isEventQuiz()) return entryButton->object()->Destroy();  // hidden, it would come back
  entryButton->onLeaguesEntryAction.Set(this, &This::Leave);
  entryButton->onExitLeaguesAction.Set(Reopen());
}

void This::OnTournamentsClicked(bool isConnected) {
  if (!TournamentsButton::CanOpen(isConnected, tournamentsButton->object())) return;
  Visit{.back = Reopen()}.Show<TournamentsPopup>();
  Leave();
}

void This::OnClickHome() {
  if (auto* const menu = MetaGame().ShowPanelryMonolith<WGFeatureMenu>(true))
    menu->OnNonHomeCloseAction = Round::Instance()->AfterMenu(Reopen());
  Close();
}

void This::VisitStore(std::string focus) {
  Round::Instance()->OpenStore(TrackerPurchasePoints::Post_Question_Store,
                               {.focus = std::move(focus), .onClose = Reopen()});
  Leave();
}

void This::OnClickCoinBalance() {
  VisitStore({});
}

void This::OnClickGemBalance() {
  VisitStore(GameStoreUI::GemsTitle());
}

void This::OnClickExpertsButton() {
  Doors::Open(kExperts, {.back = Reopen()});
  Leave();
}

void This::OnClickHowToPlay() {
  Doors::Open(kRules, {.back = Reopen()});
  Leave();
}

void This::OnClickRemoveAds() {
  PurchasePoint::current = TrackerPurchasePoints::Post_Question_No_Ads;
  if (auto* const popup = WGAdsControlPopup::Open(HeyZapAdTag::qzr_question_complete))
    popup->Action_OnClose = Reopen();
  Leave();
}

// Its only way out leads back here.
void This::OnClickExtraLife() {
  if (!QZREcon::Get().bonusRewardedLivesEnabled) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRExtraLifePopup>(true))
    popup->Init(true, HeyZapAdTag::ad_seen_rewarded_video_extra_life_button);
  Leave();
}

void This::OnClickWatchVideo() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>(false)) {
    popup->OnClose = Reopen();
    popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, "ad_seen_rewarded_question_complete",
                       CurrencyRewardType::Coins);
  }
  Leave();
}
