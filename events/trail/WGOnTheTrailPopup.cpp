/*
 * Shows one day of the trail in one of four faces: in progress, completed, reward to collect, or
 * broken wagon. Setup() picks the face from the type of the parameters, and the texts, buttons and
 * timer then follow from it. After a collect or a repair the window asks the handler to set it up
 * again, so Setup() must undo whatever an earlier face left behind. Between setups, Refresh() runs
 * the countdown and notices when the day has changed.
 */
#include "events/trail/WGOnTheTrailPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/board/PlayedMode.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/trail/OnTheTrailEventHandler.h"
#include "events/trail/TrailViews.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

#include <algorithm>

using namespace OnTheTrailEvent;

DESCRIBE(WGOnTheTrailPopup, EventPopup) {
  REQUIRED(tooltip, wagonTransform, rewardGroup, fixWagonCostGroup, coinCurrencyStatView,
           tooltipText, progressText, dayTimeInfo, description, rewardAmount, greenButtonText,
           blueButtonText, fixWagonCostText, progressSlider, completionStatusImg, days3Tracking,
           days4Tracking, days5Tracking, greenButton, blueButton);
}

static bool InRegularLevel() {
  return SceneDictator::IsInGameScene() &&
         PlayedMode::Now().mode == GameplayMode::NormalProgression;
}

void WGOnTheTrailPopup::OnCreated() {
  window().refreshed.Add(this, &WGOnTheTrailPopup::Refresh);
  blueButton->clicked.Add(this, &WGOnTheTrailPopup::OnClick_Level);
  greenButton->OnConnectionClick.Add(this, &WGOnTheTrailPopup::OnClick_FixWagon);
  // The face is read at the click, since one button serves several faces of the same window. A
  // broken wagon does nothing here: its click arrives through OnConnectionClick, which also tells
  // whether there is a connection.
  greenButton->clicked.Add(this, [this] {
    if (face_ == Face::DayInProgress) OnClick_Level();
    if (face_ == Face::RewardAvailable) OnClick_Collect();
  });
}

// ---- its faces ----

void WGOnTheTrailPopup::Setup(const Parameters& param) {
  // Starts from the plain face, so that a window set up again does not keep its last one. The face
  // must be settled before the updates below, which all read it.
  face_ = Face::DayInProgress;
  if (dynamic_cast<const PopupUIParameters_DayCompleted*>(&param)) face_ = Face::DayCompleted;
  if (const auto* reward = dynamic_cast<const PopupUIParameters_RewardAvailable*>(&param)) {
    face_ = Face::RewardAvailable;
    completionReward = reward->CurrentReward;
  }
  if (const auto* broken = dynamic_cast<const PopupUIParameters_BrokenWagon*>(&param)) {
    face_ = Face::BrokenWagon;
    wagonFixPrice = broken->WagonFixPrice;
  }
  day_ = param.Day;
  // Days count from 1, so day 5 of 5 is the last. After its reward the window closes instead of
  // being set up again.
  isFinalDay = day_ == std::ssize(param.DaysRewarded);
  // Must come before UpdateTimer(), which reads the end time and the prefix set here.
  UpdateWagonProgressUI(param);
  UpdateDayTrackingUI(param);
  UpdateRewardUI();
  UpdateTimer();
}

void WGOnTheTrailPopup::UpdateWagonProgressUI(const Parameters& param) {
  const bool broken = face_ == Face::BrokenWagon;
  const EventProgress way = EventProgress::Of(param.CompletedLevels, param.Goal);
  progressText->SetText(way.text);
  // Keeps the place shown before as the start of the ride. From 0.4 to 0.7 the wagon rides on;
  // from 1 to 0.2, as on a new day, min() gives 0.2 and it is simply put there rather than driven
  // backwards.
  const float from = std::exchange(way_, way.value);
  Ride(broken ? way_ : std::min(from, way_));
  const std::string tips[] = {
      // in the order of the faces
      Format(Localization::Localize("trail_wagon_tooltip_upper", "COMPLETE {0} LEVELS",
                                    "COMPLETE {0} LEVEL", param.Goal),
             param.Goal),
      Localization::Localize("complete_wagon_tooltip_upper", "CONTINUE TOMORROW!"),
      Localization::Localize("reward_wagon_tooltip_upper", "COLLECT REWARD"), WagonBrokeText()};
  // The enum value is the index, so a new or moved face needs the same change in tips.
  tooltipText->SetText(tips[static_cast<int>(face_)]);
  dayTimePrefix =
      face_ == Face::DayCompleted
          ? Format(Localization::Localize("day_x_begin_upper", "DAY {0} BEGIN"), param.Day + 1)
          : TrailDayName(param.Day);
  // Kept as a moment rather than a span, so each refresh can work out afresh what is left.
  endTime = DateTimeCheat::UtcNow() + param.TimeLeft;
}

void WGOnTheTrailPopup::Ride(float from) {
  // Ends a ride still under way, so that two tweens do not pull the wagon to different places. The
  // start is shown at once, because the new tween waits 0.3 seconds before it moves.
  Tween::KillAll(this);
  ShowWagon(from);
  if (from == way_) return;
  Tween::Number(this, from, way_, 0.9f, {this, &WGOnTheTrailPopup::ShowWagon})
      .SetDelay(0.3f)
      .SetEase(Ease::kInOutSine);
}

void WGOnTheTrailPopup::ShowWagon(float way) {
  const bool broken = face_ == Face::BrokenWagon;
  PlaceWagon(*progressSlider, *wagonTransform, way, broken, 20, WAGON_FAR_LEFT_POS_X);
  // The tooltip follows the wagon sideways and keeps its own height. As this runs through the
  // whole ride, the end mark turns teal only when the wagon gets there, not when the ride begins.
  tooltip->SetPosition({wagonTransform->position().x, tooltip->position().y});
  MarkEnd(*completionStatusImg, way, broken);
}

// A new day may begin while the window is open. A reward that waits can still be collected.
void WGOnTheTrailPopup::Refresh() {
  const bool dayIsOver = window().handler<OnTheTrailEventHandler>()->GetCurrentDay() > day_;
  if (dayIsOver && face_ != Face::RewardAvailable) return ReinitializePopup();
  UpdateTimer();
}

void WGOnTheTrailPopup::UpdateTimer() {
  const TimeSpan left = TimeLeft::Until(endTime);
  const std::string h = TwoDigits(left.hours()), m = TwoDigits(left.minutes()),
                    s = TwoDigits(left.seconds());
  dayTimeInfo->SetText(Format("{0} - {1}h {2}m {3}s", dayTimePrefix, h, m, s));
  // On a completed day the blue button serves as a second countdown; PrepareRewardUI() has made it
  // unclickable.
  if (face_ == Face::DayCompleted)
    blueButtonText->SetText(Format("{0} {1}:{2}:{3}", dayTimePrefix, h, m, s));
}

void WGOnTheTrailPopup::UpdateDayTrackingUI(const Parameters& param) {
  // The three rows are laid out for 3, 4 and 5 days. Four saved days show the second row and hide
  // the others; any other length hides all three.
  size_t days = 3;
  for (const auto& row : {days3Tracking, days4Tracking, days5Tracking}) {
    const bool fits = days++ == param.DaysRewarded.size();
    row->object()->SetActive(fits);
    if (fits) row->Setup(param.FirstDay, param.Day, param.DaysRewarded, param.Rewards);
  }
}

void WGOnTheTrailPopup::PrepareRewardUI() {
  const bool collects = face_ == Face::RewardAvailable, broken = face_ == Face::BrokenWagon;
  description->object()->SetActive(!collects);
  // A waiting reward hides the close button, which leaves collecting as the way on.
  window().closeButton->object()->SetActive(!collects);
  rewardGroup->SetActive(collects);
  greenButtonText->object()->SetActive(!broken);
  fixWagonCostGroup->SetActive(broken);
  coinCurrencyStatView->SetActive(broken);
  greenButton->behaveAsNormalButton = !broken;
  // Undoes the lock that OnClick_Collect() puts on the button, since the same button is used again
  // for the next face.
  greenButton->SetInteractable(true);
  blueButton->SetInteractable(face_ != Face::DayCompleted);
}

void WGOnTheTrailPopup::UpdateRewardUI() {
  PrepareRewardUI();
  switch (face_) {
    case Face::DayInProgress:
      description->SetText(Localization::Localize(
          "day_in_progress_popup",
          "Complete levels to move the Wagon! Reach the destination to earn a reward and unlock "
          "the event for another day.\nMiss the destination and the wagon breaks!"));
      greenButtonText->SetText(
          Format(Localization::Localize("level_#_upper", "LEVEL {0}"), MetaGame().PlayerLevel()));
      blueButtonText->SetText(Localization::Localize("continue_upper", "CONTINUE"));
      // Inside a regular level the player is already where he should be, so the blue button says
      // CONTINUE; elsewhere the green one names the level.
      return SetupButtonColor(InRegularLevel() ? ButtonColor::BLUE : ButtonColor::GREEN);
    case Face::DayCompleted:
      description->SetText(
          Localization::Localize("day_complete_popup",
                                 "You completed the trail for today! Come back tomorrow to "
                                 "continue.\nMiss a day and your wagon might break!"));
      return SetupButtonColor(ButtonColor::BLUE);
    case Face::RewardAvailable:
      rewardAmount->SetText(AmountText(completionReward));
      greenButtonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
      PlaySound("GoalReached");
      return SetupButtonColor(ButtonColor::GREEN);
    case Face::BrokenWagon:
      description->SetText(Localization::Localize(
          "broken_wagon_popup",
          "Oh no! Your wagon broke. Fix your wagon to keep moving on the trail today"));
      fixWagonCostText->SetText(ToText(wagonFixPrice));
      return SetupButtonColor(ButtonColor::GREEN);
  }
}

void WGOnTheTrailPopup::SetupButtonColor(ButtonColor color) {
  greenButton->object()->SetActive(color == ButtonColor::GREEN);
  blueButton->object()->SetActive(color == ButtonColor::BLUE);
}

// ---- its buttons ----

void WGOnTheTrailPopup::ReinitializePopup() {
  // Static, so it can be handed on as a callback that does not depend on this window still being
  // there.
  if (OnTheTrailEventHandler::Instance) OnTheTrailEventHandler::Instance->OnEventButtonPressed();
}

void WGOnTheTrailPopup::OnClick_Level() {
  // A game scene in another mode needs more than Play(): the daily challenge flag is cleared and
  // the game is started for normal progression. From outside a game scene Play() is enough.
  const bool inOtherMode = SceneDictator::IsInGameScene() && !InRegularLevel();
  window().Play();
  if (!inOtherMode) return;
  if (auto* const daily = WGDailyChallengeManager::Instance()) daily->SetPlayingChallenge(false);
  MetaGame().PlayGame();
}

void WGOnTheTrailPopup::OnClick_Collect() {
  if (window().busy()) return;
  auto* const handler = window().handler<OnTheTrailEventHandler>();
  if (!handler) return Close();
  if (!handler->IsRewardReadyToCollect())
    return ReinitializePopup();  // the day has ended meanwhile
  // Locked before collecting, so a second tap during the coin animation cannot collect again. The
  // end of the animation either closes the window or sets it up anew.
  greenButton->SetInteractable(false);
  handler->CollectReward();
  window().collector->Show(0, completionReward,
                           {this, &WGOnTheTrailPopup::OnGoldenCurrencyAnimFinished});
}

void WGOnTheTrailPopup::OnClick_FixWagon(bool connected) {
  auto* const handler = window().handler<OnTheTrailEventHandler>();
  if (!handler || face_ != Face::BrokenWagon) return;
  if (!connected) {
    // Both ways out, offline and too few coins, pass on ReinitializePopup(), so the trail comes
    // back with its present state once the other window is done.
    WGMessagePopup::TellOfflineNext(&ReinitializePopup);
    return window().StepAside();
  }
  if (!WGStoreProxy::Affords({wagonFixPrice}, TrackerPurchasePoints::On_The_Trail_Wagon_Fix_ooc,
                             {.onClose = &ReinitializePopup}))
    return window().StepAside();
  handler->FixWagon();
  ReinitializePopup();
  // Must follow the setup: PrepareRewardUI() hides the coin view on an unbroken face and would
  // undo what is shown here.
  ShowRepair();
}

// The wagon comes upright, and the coins are seen to go.
void WGOnTheTrailPopup::ShowRepair() {
  constexpr float kSeconds = 1.2f;
  PlaySound("Dig");
  // Starts from the same -10 degrees at which PlaceWagon() tilts a broken wagon.
  Tween::Rotate(wagonTransform, 0, 0.5f).From(-10.f).SetEase(Ease::kOutBack);
  coinCurrencyStatView->SetActive(true);
  const auto* const purse = coinCurrencyStatView->Get<GridCoinCollectAnimationInstantiator>();
  if (purse->statViewTextTween)
    purse->statViewTextTween->CountUp(App::Player()->credits(), kSeconds / 2);
  // The face is read when the delay ends, so the coin view is left as the face of that moment
  // needs it.
  After(kSeconds, "repair",
        [this] { coinCurrencyStatView->SetActive(face_ == Face::BrokenWagon); });
}
