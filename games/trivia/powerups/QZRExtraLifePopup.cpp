#include "games/trivia/powerups/QZRExtraLifePopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/powerups/QZRExtraLifeButton.h"
#include "games/trivia/screen/QZRQuestionComplete.h"
#include "games/trivia/screen/QuizAudio.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/WGSFXController.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

using This = QZRExtraLifePopup;
using Awarded = QZRExtraLifeAwarded;
using L = Localization;

static const auto described =
    Describe<This, FrameSkipper>("QZRExtraLifePopup")
        .Required("rewardedVideoPopup", &This::rewardedVideoPopup)
        .Required("basicPopup", &This::basicPopup)
        .Required("continueButton", &This::continueButton)
        .Required("OGContinueButton", &This::OGContinueButton)
        .Required("getFreeLivesButton", &This::getFreeLivesButton)
        .Required("infoText", &This::infoText)
        .Required("buttonText", &This::buttonText)
        .Required("extraLifeQuantityText", &This::extraLifeQuantityText)
        .Required("timerText", &This::timerText)
        .Required("OGinfoText", &This::OGinfoText)
        .Required("extraLifeRewardedButton", &This::extraLifeRewardedButton);
static const auto describedAwarded = Describe<Awarded, Component>("QZRExtraLifeAwarded")
                                         .Required("continueButton", &Awarded::continueButton)
                                         .Required("extraLifeText", &Awarded::extraLifeText)
                                         .Required("trailParticles", &Awarded::trailParticles);

static constexpr std::string_view kVideosKey = "trvELP";  // watched towards the next life

static int Lives() {
  return QZRDataParser::Progress().TotalFreeLivesAvailable();
}

static bool LivesAreFull() {
  return Lives() >= QZREcon::Get().maxExtraLives;
}

// ---- what it shows ----

void This::Init(bool rewardedPopup, HeyZapAdTag tag) {
  if (myTag == HeyZapAdTag::unknown) myTag = tag;
  const bool videos = QZRExtraLifeButton::VideosEarnLives();
  ShowPanel(videos && rewardedPopup);
  getFreeLivesButton->object()->SetActive(videos && Lives() == 0);
}

void This::ShowPanel(bool videos) {
  rewardedVideoPopup->SetActive(videos);
  basicPopup->SetActive(!videos);
}

void This::OnEnabled() {
  framesToSkip = 10;
  continueButton->clicked.Set(this, &This::OnContinueClicked);
  OGContinueButton->clicked.Set(this, &This::OnContinueClicked);
  getFreeLivesButton->clicked.Set(this, &This::OnGetLivesClicked);
  extraLifeRewardedButton->OnConnectionClick.Set(this, &This::OnFreeHintClick);
  OGinfoText->SetText(Format(L::Localize("trv_how_to_play_pg5",
                                         "Use an Extra Life if you get a question wrong. Get a "
                                         "free Extra Life every {0} minutes."),
                             QZREcon::Get().extraLifeCoolDown));
  UpdatePopup();
  UpdateTimerText();
}

void This::UpdatePopup() {
  infoText->SetText(L::Localize("extra_life_video", "Earn a free life by\nwatching videos!"));
  extraLifeQuantityText->SetText(ToText(Lives()));
  buttonText->SetText(
      LivesAreFull() ? L::Localize("max_lives_reached_upper", "MAX LIVES REACHED")
                     : Format(L::Localize("watch_#_videos", "WATCH VIDEOS {0} / {1}"),
                              CKeystash::GetInt(kVideosKey), QZREcon::Get().videosForExtraLife));
  extraLifeRewardedButton->SetInteractable(!LivesAreFull());
}

void This::UpdateTimerText() {
  timerText->object()->SetActive(Lives() == 0);
  timerText->SetText(Format("{1} {0}", QZRExtraLifeButton::TimeUntilFreeLife(),
                            L::Localize("next_extra_life_ready", "Next Extra Life Ready:")));
}

void This::OnContinueClicked() {
  MetaGame().ShowPanelryMonolith<QZRQuestionComplete>(false);
  KVQWindow::CloseWindow(object());
}

// ---- videos ----

static void CountVideo(HeyZapAdTag tag) {
  const int watched = CKeystash::GetInt(kVideosKey) + 1;
  const bool earned = watched >= QZREcon::Get().videosForExtraLife;
  CKeystash::SetInt(kVideosKey, earned ? 0 : watched);
  if (!earned) return CKeystash::Save();
  QZRDataParser::Progress().AddFreeLife(false);
  App::Player()->TrackNonCoinReward(NameOf(tag), {}, "Extra Life", "1");
}

void This::OnFreeHintClick(bool result) {
  if (result) {
    RewardedVideo::Show({.tag = myTag,
                         .pay = [tag = myTag] { CountVideo(tag); },
                         .told = {this, &This::OnVideoResponse}});
    return;
  }
  if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
    message->SetupInternetRequired();
  buttonText->SetText(L::Localize("try_again_later_upper", "TRY AGAIN LATER"));
  extraLifeRewardedButton->SetInteractable(false);
}

void This::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::Busy || outcome == VideoOutcome::ClosedEarly) return;
  if (outcome != VideoOutcome::Watched) {
    RewardedVideo::ExplainRefusal(outcome);
    return buttonText->SetText(L::Localize("try_again_later_upper", "TRY AGAIN LATER"));
  }
  if (CKeystash::GetInt(kVideosKey) == 0) MetaGame().ShowPanelryFlyOut<Awarded>();
  UpdateTimerText();
  UpdatePopup();
  if (LivesAreFull()) OnContinueClicked();
}

// ---- one is earned ----

void Awarded::OnEnabled() {
  extraLifeText->SetText(ToText(Lives() - 1));
  continueButton->SetInteractable(true);
  continueButton->clicked.Set(this, [this] { StartRoutine(CountAndClose()); });
}

Routine Awarded::CountAndClose() {
  constexpr float kFlight = 0.8f;
  continueButton->SetInteractable(false);
  co_await NextFrame();
  trailParticles->FlyTo(extraLifeText->object(), 1, kFlight);
  co_await Seconds(kFlight);
  extraLifeText->SetText(ToText(Lives()));
  QuizAudio::Play("QZRExtraLife");
  if (auto* const effects = WGSFXController::Instance())
    effects->PlaySFX(SFXType::SmallPop, extraLifeText->object());
  co_await Seconds(0.6);
  KVQWindow::CloseWindow(object());
}
