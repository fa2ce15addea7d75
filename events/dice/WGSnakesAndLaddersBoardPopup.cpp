#include "events/dice/WGSnakesAndLaddersBoardPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = WGSnakesAndLaddersBoardPopup;
static const auto described = Describe<This, Component>("WGSnakesAndLaddersBoardPopup")
                                  .Required("header", &This::header)
                                  .Required("boardWindow", &This::boardWindow)
                                  .Required("videoFeedbackWindow", &This::videoFeedbackWindow)
                                  .Required("boardUI", &This::boardUI)
                                  .Required("rewardGroup", &This::rewardGroup)
                                  .Required("rewardAmount", &This::rewardAmount)
                                  .Required("rewardIcon", &This::rewardIcon)
                                  .Required("goldenIcon", &This::goldenIcon)
                                  .Required("infoButton", &This::infoButton)
                                  .Required("starterPackButton", &This::starterPackButton)
                                  .Required("rollButton", &This::rollButton)
                                  .Required("diceRollCollectButton", &This::diceRollCollectButton)
                                  .Required("videoButton", &This::videoButton)
                                  .Required("rollButtonText", &This::rollButtonText)
                                  .Required("rollsLeftText", &This::rollsLeftText)
                                  .Required("timeLeftText", &This::timeLeftText)
                                  .Required("diceRollAnim", &This::diceRollAnim)
                                  .Required("diceRollTarget", &This::diceRollTarget)
                                  .Required("coinAnim", &This::coinAnim)
                                  .Required("diceAnim", &This::diceAnim)
                                  .Required("goldenCurrencyAnim", &This::goldenCurrencyAnim)
                                  .Field("coinSp", &This::coinSp)
                                  .Field("diceSp", &This::diceSp);

EventWindow& This::window() const {
  return *Get<EventWindow>();
}

void This::OnCreated() {
  window().refreshed.Add(this, &This::Refresh);
  infoButton->clicked.Add(this, &This::OnClick_Info);
  starterPackButton->clicked.Add(this, &This::OnClick_StarterPack);
  rollButton->clicked.Add(this, &This::OnClick_Roll);
  diceRollCollectButton->clicked.Add(this, &This::OnClick_Collect);
  videoButton->OnConnectionClick.Add(this, &This::OnClick_Video);
}

void This::OnStart() {
  if (Handler::GiftDue()) return OpenGift();  // the last roll was not watched to its end
  Refresh();
}

void This::Close() {
  window().Close();
}

bool This::MayAct() {
  if (!MetaGame().supportsDiceRolls()) Close();
  return !Get<KVQWindow>()->leaving() && running();
}

// ---- what it shows ----

void This::Refresh() {
  Handler* const event = Handler::Instance;
  if (!event) return;
  UpdateTimeLeft();
  UpdateStarterPackAccess();
  if (rolling_) return;  // it would give away how the roll ends
  SetupHeader();
  UpdateDiceRollsInfo(event->GetDiceBalance());
}

void This::SetupHeader() {
  header->Setup(Handler::Instance->GetAllBoards(), Handler::Instance->GetCurrentBoardIndex());
}

void This::UpdateDiceRollsInfo(int balance) {
  rollButtonText->SetText(balance > 0
                              ? Localization::Localize("roll_upper", "ROLL")
                              : Localization::Localize("get_dice_exclamation", "GET DICE!"));
  rollsLeftText->SetText(
      Format("{0}: {1}", Localization::Localize("rolls_left_upper", "ROLLS LEFT"), balance));
}

void This::UpdateTimeLeft() {
  timeLeftText->SetText(Format("{0}: {1}", Localization::Localize("time_left_upper", "TIME LEFT"),
                               TimeLeft::Full(Handler::Instance->GetTimeLeft())));
}

void This::UpdateStarterPackAccess() {
  const bool offered = Handler::Instance->IsStarterPackActive();
  starterPackButton->object()->SetActive(offered);
  infoButton->object()->SetActive(!offered);
}

// ---- a roll ----

void This::OnClick_Roll() {
  if (rolling_ || !MayAct()) return;
  Handler& event = *Handler::Instance;
  if (event.IsOutOfDice())
    return event.IsEligibleToShowStarterPack() ? OnClick_StarterPack()
                                               : GiveWayTo("WGStore_DicePacksPopup");
  SetRolling(true);
  UpdateDiceRollsInfo(event.GetDiceBalance() - 1);
  StartRoutine(ShowDiceRollResult(event.TakeTurn()));
}

void This::SetRolling(bool rolling) {
  rolling_ = rolling;
  rollButton->SetInteractable(!rolling);
  videoButton->SetInteractable(!rolling && !videoUsed_);
}

Routine This::ShowDiceRollResult(Handler::Turn turn) {
  const Ref<SceneObject> die = diceRollAnim->object();
  const Vec2 home = die->anchored();
  PlayEventSound("DiceRoll");
  Tween::MoveWorld(die, diceRollTarget->worldPosition(), 0.6f);
  Tween::Scale(die, 1.9f, 0.6f);
  Tween::RotateBy(die, 720, 1.3f);
  diceRollAnim->Play(turn.roll.Point);
  co_await Seconds(2);
  Tween::MoveAnchored(die, home, 0.6f);
  Tween::Scale(die, 1, 0.6f);
  co_await Seconds(0.7);

  const Handler::DiceRollResult& roll = turn.roll;
  const RoutineHandle walk = boardUI->MovePawn(roll.StartSpace, roll.EndSpace, roll.FinalSpace);
  co_await walk;
  if (turn.reward.RewardValue > 0)
    co_await ShowRewardOnPawnLanded(turn.reward, boardUI->GetBoardSpace(roll.FinalSpace)->object());
  if (roll.CurrentBoard.IsFinished()) {
    const int index = roll.CurrentBoard.GetIndex();
    header->progress.at(index)->Setup(index + 1, true, 100);
    PlayEventSound("GoalReached");
    co_await Seconds(0.5);
    co_return OpenGift();
  }
  SetRolling(false);
  Refresh();
}

void This::ShowSpaceRewardUI(Handler::BoardSpaceReward reward, const SceneObject& space) {
  using enum GiftRewardType;
  SceneObject* const shown = rewardGroup->object();
  rewardAmount->SetText(ToText(reward.RewardValue));
  rewardIcon->SetSprite(reward.RewardType == COINS ? coinSp : diceSp);
  rewardIcon->object()->SetActive(reward.RewardType != GOLDEN_CURRENCY);
  goldenIcon->SetActive(reward.RewardType == GOLDEN_CURRENCY);
  shown->SetWorldPosition(space.worldPosition());
  shown->SetActive(true);
  Tween::Scale(shown, 1, 0.25f).From(0).SetEase(Ease::kOutBack);
  PlayEventSound("Progress Update");
}

Routine This::ShowRewardOnPawnLanded(Handler::BoardSpaceReward reward, Ref<SceneObject> space) {
  using enum GiftRewardType;
  co_await Seconds(0.5);
  ShowSpaceRewardUI(reward, *space);
  co_await Seconds(0.5);

  const Action hide(this, [this] { rewardGroup->object()->SetActive(false); });
  if (reward.RewardType == COINS) {
    const Decimal coins = App::Player()->credits();
    coinAnim->SetCoinStartPosition(space->worldPosition());
    coinAnim->OnCompleteCallback = hide;
    coinAnim->Play(coins - reward.RewardValue, coins);
  } else {
    (reward.RewardType == DICE_ROLL ? diceAnim : goldenCurrencyAnim)
        ->PlayGain(reward.RewardValue, hide, space);
  }
  co_await Seconds(1.5);
}

// ---- other windows ----

static Visit AndBack() {
  return {.showNext = true, .back = [] { SnakesAndLaddersEventHandler::ShowBoardPopup(); }};
}

void This::OpenGift() {
  const std::optional<GiftRewardSource> source = Handler::GiftDue();
  if (auto* const gift = source ? AndBack().Show<WGGiftRewardPopup>() : nullptr)
    gift->Setup(*source, [] { Handler::MarkGiftOpened(); });
  StopAllRoutines();
  window().StepAside();
}

void This::GiveWayTo(std::string_view other) {
  if (!MayAct()) return;
  AndBack().Show(other);
  StopAllRoutines();
  window().StepAside();
}

void This::OnClick_Info() {
  GiveWayTo("WGSnakesAndLaddersInfoPopup");
}

void This::OnClick_StarterPack() {
  if (!MayAct()) return;
  Handler::ShowStarterDicePackPopup();
  StopAllRoutines();
  window().StepAside();
}

// ---- a die for a video ----

void This::OnClick_Video(bool connected) {
  if (rolling_ || videoUsed_ || !MayAct()) return;
  if (!connected) {
    if (auto* const message = AndBack().Show<WGMessagePopup>()) message->SetupInternetRequired();
    return window().StepAside();
  }
  videoUsed_ = true;
  videoButton->SetInteractable(false);
  boardWindow->SetActive(false);
  RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_popup_db,
                       .pay = [] { Rewards::Give("dice_rolls", 1, Handler::kSource); },
                       .told = {this, &This::OnVideoResponse}});
}

void This::OnVideoResponse(VideoOutcome outcome) {
  if (outcome != VideoOutcome::Watched) {
    ShowBoardPanel();
    return RewardedVideo::ExplainRefusal(outcome);
  }
  videoFeedbackWindow->SetActive(true);
  Tween::Scale(videoFeedbackWindow, 1, 0.25f).From(0.7f).SetEase(Ease::kOutBack);
  PlayEventSound("Progress Update");
}

void This::OnClick_Collect() {
  diceRollCollectButton->SetInteractable(false);
  diceAnim->PlayGain(1, {this, &This::ShowBoardPanel});
}

void This::ShowBoardPanel() {
  videoFeedbackWindow->SetActive(false);
  boardWindow->SetActive(true);
  videoButton->SetInteractable(false);
}
