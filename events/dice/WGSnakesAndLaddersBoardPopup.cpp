/*
 * Plays out turns of snakes and ladders and opens the windows that belong to them. A click on the
 * roll button has the handler settle the whole turn through TakeTurn, and the Turn it returns
 * drives a routine: the die, the pawn on the board UI, the reward, then either the gift of a
 * finished board or a fresh display. While that routine runs, rolling_ blocks further rolls and
 * keeps Refresh from showing the new balance and progress early. Leaving for another window shows
 * that one first, with a way back to the board, then stops the routines and steps aside.
 */
#include "events/dice/WGSnakesAndLaddersBoardPopup.h"

#include "app/Rewards.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/TimeLeft.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGSnakesAndLaddersBoardPopup, EventPopup) {
  REQUIRED(header, boardWindow, videoFeedbackWindow, boardUI, rewardGroup, rewardAmount, rewardIcon,
           goldenIcon, infoButton, starterPackButton, rollButton, diceRollCollectButton,
           videoButton, rollButtonText, rollsLeftText, timeLeftText, diceRollAnim, diceRollTarget,
           coinAnim, diceAnim, goldenCurrencyAnim);
  FIELDS(coinSp, diceSp);
}

void WGSnakesAndLaddersBoardPopup::OnCreated() {
  window().refreshed.Add(this, &WGSnakesAndLaddersBoardPopup::Refresh);
  infoButton->clicked.Add(this, &WGSnakesAndLaddersBoardPopup::OnClick_Info);
  starterPackButton->clicked.Add(this, &WGSnakesAndLaddersBoardPopup::OnClick_StarterPack);
  rollButton->clicked.Add(this, &WGSnakesAndLaddersBoardPopup::OnClick_Roll);
  diceRollCollectButton->clicked.Add(this, &WGSnakesAndLaddersBoardPopup::OnClick_Collect);
  videoButton->OnConnectionClick.Add(this, &WGSnakesAndLaddersBoardPopup::OnClick_Video);
}

void WGSnakesAndLaddersBoardPopup::OnStart() {
  if (Handler::GiftDue()) return OpenGift();  // the last roll was not watched to its end
  Refresh();
}

// Callers must stop when this answers no, because the call may itself have just begun to close the
// window.
bool WGSnakesAndLaddersBoardPopup::MayAct() {
  if (!MetaGame().supportsDiceRolls()) Close();
  return !Get<KVQWindow>()->leaving() && running();
}

// ---- what it shows ----

void WGSnakesAndLaddersBoardPopup::Refresh() {
  Handler* const event = Handler::Instance;
  if (!event) return;
  // The time and the starter offer are brought up to date even in the middle of a roll, as neither
  // tells how it ends.
  UpdateTimeLeft();
  UpdateStarterPackAccess();
  if (rolling_) return;  // it would give away how the roll ends
  SetupHeader();
  UpdateDiceRollsInfo(event->GetDiceBalance());
}

void WGSnakesAndLaddersBoardPopup::SetupHeader() {
  header->Setup(Handler::Instance->GetAllBoards(), Handler::Instance->GetCurrentBoardIndex());
}

// The balance is passed in rather than read here, because during a roll the label must differ from
// what the handler holds. With one die left, OnClick_Roll passes 0, so the button already offers
// dice while the last roll plays.
void WGSnakesAndLaddersBoardPopup::UpdateDiceRollsInfo(int balance) {
  rollButtonText->SetText(balance > 0
                              ? Localization::Localize("roll_upper", "ROLL")
                              : Localization::Localize("get_dice_exclamation", "GET DICE!"));
  rollsLeftText->SetText(
      Concat(Localization::WithColon(Localization::Localize("rolls_left_upper", "ROLLS LEFT")), " ",
             balance));
}

void WGSnakesAndLaddersBoardPopup::UpdateTimeLeft() {
  timeLeftText->SetText(
      Concat(Localization::WithColon(Localization::Localize("time_left_upper", "TIME LEFT")), " ",
             TimeLeft::Full(Handler::Instance->GetTimeLeft())));
}

// The two buttons take turns: the rules cannot be reached from here while the starter offer is
// active.
void WGSnakesAndLaddersBoardPopup::UpdateStarterPackAccess() {
  const bool offered = Handler::Instance->IsStarterPackActive();
  starterPackButton->object()->SetActive(offered);
  infoButton->object()->SetActive(!offered);
}

// ---- a roll ----

void WGSnakesAndLaddersBoardPopup::OnClick_Roll() {
  if (rolling_ || !MayAct()) return;
  Handler& event = *Handler::Instance;
  // This comes before SetRolling, since no routine would follow to unlock the buttons again.
  if (event.IsOutOfDice())
    return event.IsEligibleToShowStarterPack() ? OnClick_StarterPack()
                                               : GiveWayTo("WGStore_DicePacksPopup");
  SetRolling(true);
  // The count goes down by the die being spent and by nothing else. Read after TakeTurn, the
  // balance could already include dice won on the space: with 3 dice and a prize of 2 it would
  // show 4 instead of 2 before the pawn has moved.
  UpdateDiceRollsInfo(event.GetDiceBalance() - 1);
  StartRoutine(ShowDiceRollResult(event.TakeTurn()));
}

void WGSnakesAndLaddersBoardPopup::SetRolling(bool rolling) {
  rolling_ = rolling;
  rollButton->SetInteractable(!rolling);
  // A video that was used up stays used up, so the end of a roll must not enable its button again.
  videoButton->SetInteractable(!rolling && !videoUsed_);
}

// The turn is taken by value because the routine outlives the call that starts it; a reference to
// the caller's temporary would dangle after the first wait.
Routine WGSnakesAndLaddersBoardPopup::ShowDiceRollResult(Handler::Turn turn) {
  const Ref<SceneObject> die = diceRollAnim->object();
  const Vec2 home = die->anchored();
  PlaySound("DiceRoll");
  Tween::MoveWorld(die, diceRollTarget->worldPosition(), 0.6f);
  Tween::Scale(die, 1.9f, 0.6f);
  // The spin is two full turns and lasts longer than the throw of 0.6 seconds. The wait of 2
  // seconds covers both and leaves the result in view for a moment before the die goes home.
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
  // The board stored in the roll is asked, not the handler's current one, which may already be the
  // next board since the turn is settled.
  if (roll.CurrentBoard.IsFinished()) {
    const int index = roll.CurrentBoard.GetIndex();
    header->progress.at(index)->Setup(index + 1, true, 100);
    PlaySound("GoalReached");
    co_await Seconds(0.5);
    // rolling_ stays set on this path, so no new roll can start while the window gives way to the
    // gift.
    co_return OpenGift();
  }
  SetRolling(false);
  Refresh();
}

void WGSnakesAndLaddersBoardPopup::ShowSpaceRewardUI(Handler::BoardSpaceReward reward,
                                                     const SceneObject& space) {
  using enum GiftRewardType;
  SceneObject* const shown = rewardGroup->object();
  rewardAmount->SetText(ToText(reward.RewardValue));
  // Gold has an object of its own, so for gold the sprite chosen here does not matter: the next
  // line hides the icon.
  rewardIcon->SetSprite(reward.RewardType == COINS ? coinSp : diceSp);
  rewardIcon->object()->SetActive(reward.RewardType != GOLDEN_CURRENCY);
  goldenIcon->SetActive(reward.RewardType == GOLDEN_CURRENCY);
  shown->SetWorldPosition(space.worldPosition());
  shown->SetActive(true);
  Tween::Scale(shown, 1, 0.25f).From(0).SetEase(Ease::kOutBack);
  PlaySound("Progress Update");
}

Routine WGSnakesAndLaddersBoardPopup::ShowRewardOnPawnLanded(Handler::BoardSpaceReward reward,
                                                             Ref<SceneObject> space) {
  using enum GiftRewardType;
  co_await Seconds(0.5);
  ShowSpaceRewardUI(reward, *space);
  co_await Seconds(0.5);

  // The animation is given this action to take the reward off the board. The routine does not wait
  // for it but for a fixed time, so a longer animation needs a longer wait below.
  const Action hide(this, [this] { rewardGroup->object()->SetActive(false); });
  if (reward.RewardType == COINS)
    coinAnim->PlayGain(reward.RewardValue, hide, space);
  else
    (reward.RewardType == DICE_ROLL ? diceAnim : goldenCurrencyAnim)
        ->PlayGain(reward.RewardValue, hide, space);
  co_await Seconds(1.5);
}

// ---- other windows ----

static Visit AndBack() {
  return {.showNext = true, .back = [] { SnakesAndLaddersEventHandler::ShowBoardPopup(); }};
}

void WGSnakesAndLaddersBoardPopup::OpenGift() {
  // With no gift due, no gift window is made, yet this window still steps aside. The gift is
  // marked as opened by the callback and not here, so one that is left unopened is still due when
  // OnStart asks again.
  const std::optional<GiftRewardSource> source = Handler::GiftDue();
  if (auto* const gift = source ? AndBack().Show<WGGiftRewardPopup>() : nullptr) {
    gift->Setup(
        *source, [] { Handler::MarkGiftOpened(); }, Handler::Instance->eventProgress.GiftOnce);
    Handler::Instance->OfferIn(gift->object());
  }
  StopAllRoutines();
  window().StepAside();
}

void WGSnakesAndLaddersBoardPopup::GiveWayTo(std::string_view other) {
  if (!MayAct()) return;
  AndBack().Show(other);
  StopAllRoutines();
  window().StepAside();
}

void WGSnakesAndLaddersBoardPopup::OnClick_StarterPack() {
  if (!MayAct()) return;
  Handler::ShowStarterDicePackPopup();
  StopAllRoutines();
  window().StepAside();
}

// ---- a die for a video ----

void WGSnakesAndLaddersBoardPopup::OnClick_Video(bool connected) {
  if (rolling_ || videoUsed_ || !MayAct()) return;
  // Being offline does not use up the video, as videoUsed_ is set further down.
  if (!connected) {
    WGMessagePopup::TellOfflineNext(AndBack().back);
    return window().StepAside();
  }
  // Set before the video starts, so a second click cannot ask for another. It is not reset by any
  // outcome, which limits this window to one video.
  videoUsed_ = true;
  videoButton->SetInteractable(false);
  boardWindow->SetActive(false);
  // The die is paid in a callback that holds nothing of the window, apart from the response, which
  // is bound to it and deals with display alone.
  RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_popup_db,
                       .pay = [] { Rewards::Give("dice_rolls", 1, {Handler::kSource}); },
                       .told = {this, &WGSnakesAndLaddersBoardPopup::OnVideoResponse}});
}

void WGSnakesAndLaddersBoardPopup::OnVideoResponse(VideoOutcome outcome) {
  if (outcome != VideoOutcome::Watched) return ShowBoardPanel();
  videoFeedbackWindow->SetActive(true);
  Tween::Scale(videoFeedbackWindow, 1, 0.25f).From(0.7f).SetEase(Ease::kOutBack);
  PlaySound("Progress Update");
}

void WGSnakesAndLaddersBoardPopup::OnClick_Collect() {
  diceRollCollectButton->SetInteractable(false);
  // Plays the gain of the one die; the payment itself was made by the video's pay callback. The
  // board panel returns through the action passed here.
  diceAnim->PlayGain(1, {this, &WGSnakesAndLaddersBoardPopup::ShowBoardPanel});
}

void WGSnakesAndLaddersBoardPopup::ShowBoardPanel() {
  videoFeedbackWindow->SetActive(false);
  boardWindow->SetActive(true);
  videoButton->SetInteractable(false);
}
