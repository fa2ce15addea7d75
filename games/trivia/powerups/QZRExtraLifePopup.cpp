/*
 * Shows the free lives and lets the player earn more with videos. Init picks the panel, OnEnabled
 * wires the buttons, and UpdateLogic keeps the timer fresh. A video is paid for in CountVideo,
 * which moves a meter, and OnVideoResponse then compares the meter with its earlier value to learn
 * whether a life was earned. QZRExtraLifeAwarded is the flyout that counts that life in.
 */
#include "games/trivia/powerups/QZRExtraLifePopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedMeter.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/powerups/QZRExtraLifeButton.h"
#include "games/trivia/screen/QZRQuestionComplete.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGSFXController.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(QZRExtraLifePopup, FrameSkipper) {
  REQUIRED(rewardedVideoPopup, basicPopup, continueButton, OGContinueButton, getFreeLivesButton,
           infoText, buttonText, extraLifeQuantityText, timerText, OGinfoText,
           extraLifeRewardedButton);
}
DESCRIBE(QZRExtraLifeAwarded, Component) {
  REQUIRED(continueButton, extraLifeText, trailParticles);
}

static const JoinedMeter towardsNextLife("trvELP");  // videos

static int Watched() {
  return towardsNextLife.Count(QZREcon::Get().videosForExtraLife);
}

static int Lives() {
  return QZRDataParser::Progress().TotalFreeLivesAvailable();
}

static bool LivesAreFull() {
  // Not a test for equality, so a player who holds more than the maximum also counts as full.
  return Lives() >= QZREcon::Get().maxExtraLives;
}

// ---- what it shows ----

void QZRExtraLifePopup::Init(bool rewardedPopup, HeyZapAdTag tag) {
  // The first known tag stays: a later Init with another one does not replace it.
  if (myTag == HeyZapAdTag::unknown) myTag = tag;
  const bool videos = QZRExtraLifeButton::VideosEarnLives();
  // The video panel needs both the caller's wish and a player who can earn lives by video.
  // Otherwise the basic panel shows, with a button to the videos if no life is left.
  ShowPanel(videos && rewardedPopup);
  getFreeLivesButton->object()->SetActive(videos && Lives() == 0);
}

void QZRExtraLifePopup::ShowPanel(bool videos) {
  rewardedVideoPopup->SetActive(videos);
  basicPopup->SetActive(!videos);
}

void QZRExtraLifePopup::OnEnabled() {
  framesToSkip = 10;
  continueButton->clicked.Set(this, &QZRExtraLifePopup::OnContinueClicked);
  OGContinueButton->clicked.Set(this, &QZRExtraLifePopup::OnContinueClicked);
  getFreeLivesButton->clicked.Set(this, &QZRExtraLifePopup::OnGetLivesClicked);
  extraLifeRewardedButton->OnConnectionClick.Set(this, &QZRExtraLifePopup::OnFreeHintClick);
  OGinfoText->SetText(
      Format(Localization::Localize("trv_how_to_play_pg5",
                                    "Use an Extra Life if you get a question wrong. Get a "
                                    "free Extra Life every {0} minutes."),
             QZREcon::Get().extraLifeCoolDown));
  UpdatePopup();
  UpdateTimerText();
}

void QZRExtraLifePopup::UpdatePopup() {
  infoText->SetText(
      Localization::Localize("extra_life_video", "Earn a free life by\nwatching videos!"));
  // With one of three videos watched, this reads "WATCH VIDEOS 1 / 3".
  buttonText->SetText(
      LivesAreFull() ? Localization::Localize("max_lives_reached_upper", "MAX LIVES REACHED")
                     : Format(Localization::Localize("watch_#_videos", "WATCH VIDEOS {0} / {1}"),
                              Watched(), QZREcon::Get().videosForExtraLife));
  extraLifeRewardedButton->SetInteractable(!LivesAreFull());
}

// A life may come while the player waits for it here.
void QZRExtraLifePopup::UpdateTimerText() {
  extraLifeQuantityText->SetText(ToText(Lives()));
  timerText->object()->SetActive(Lives() == 0);
  // The time is argument 0 and the label argument 1, so the pattern puts the label first.
  timerText->SetText(
      Format("{1} {0}", QZRExtraLifeButton::TimeUntilFreeLife(),
             Localization::Localize("next_extra_life_ready", "Next Extra Life Ready:")));
}

void QZRExtraLifePopup::OnContinueClicked() {
  MetaGame().ShowPanelryMonolith<QZRQuestionComplete>();
  KVQWindow::CloseWindow(object());
}

// ---- videos ----

static void CountVideo(HeyZapAdTag tag) {
  // Goes on only when this video completes the goal. With a goal of three, the first two videos
  // end here, and the third adds the life and starts the meter again.
  if (!towardsNextLife.Set(Watched() + 1, QZREcon::Get().videosForExtraLife)) return;
  QZRDataParser::Progress().AddFreeLife(false);
  App::Player()->TrackNonCoinReward(NameOf(tag), {}, "Extra Life", "1");
}

void QZRExtraLifePopup::OnFreeHintClick(bool result) {
  if (result) {
    // The count is taken now, before the video is paid for, so that OnVideoResponse has something
    // to compare with.
    const auto told = [this, before = Watched()](VideoOutcome outcome) {
      OnVideoResponse(outcome, before);
    };
    // The payment captures the tag and not the window, so it does not depend on the window still
    // being there. The telling is bound to the window.
    RewardedVideo::Show(
        {.tag = myTag, .pay = [tag = myTag] { CountVideo(tag); }, .told = {this, told}});
    return;
  }
  WGMessagePopup::TellOffline();
  buttonText->SetText(Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"));
  // Stays off until UpdatePopup runs again. The regular timer refresh does not touch this button.
  extraLifeRewardedButton->SetInteractable(false);
}

void QZRExtraLifePopup::OnVideoResponse(VideoOutcome outcome, int watchedBefore) {
  // In these two cases the window stays as it was, and the player can simply tap again.
  if (outcome == VideoOutcome::Busy || outcome == VideoOutcome::ClosedEarly) return;
  if (outcome != VideoOutcome::Watched)
    return buttonText->SetText(Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"));
  // With a goal of three, going from 2 back to 0 means a life, and going from 1 to 2 does not.
  // With a goal of one the meter reads 0 both times, hence "less or equal".
  const bool hasEarnedLife = Watched() <= watchedBefore;  // they are counted anew
  if (hasEarnedLife) MetaGame().ShowPanelryFlyOut<QZRExtraLifeAwarded>();
  UpdateTimerText();
  UpdatePopup();
  // With full lives there is nothing more to earn here, so it moves on by itself.
  if (LivesAreFull()) OnContinueClicked();
}

// ---- one is earned ----

void QZRExtraLifeAwarded::OnEnabled() {
  // The life has been added before this flyout opens. With three lives it first shows 2, and
  // CountAndClose raises it to 3.
  extraLifeText->SetText(ToText(Lives() - 1));
  continueButton->SetInteractable(true);
  continueButton->clicked.Set(this, [this] { StartRoutine(CountAndClose()); });
}

Routine QZRExtraLifeAwarded::CountAndClose() {
  constexpr float kFlight = 0.8f;
  // A second tap would start a second routine.
  continueButton->SetInteractable(false);
  co_await NextFrame();
  trailParticles->FlyTo(extraLifeText->object(), 1, kFlight);
  // Waits as long as the particles fly, so the number changes when they arrive.
  co_await Seconds(kFlight);
  extraLifeText->SetText(ToText(Lives()));
  PlaySound("QZRExtraLife");
  if (auto* const effects = WGSFXController::Instance())
    effects->PlaySFX(SFXType::SmallPop, extraLifeText->object());
  co_await Seconds(0.6);
  KVQWindow::CloseWindow(object());
}
