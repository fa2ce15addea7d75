/*
 * Shows the price of the next quiz, or that it is free, and leads from the tap to the start of the
 * game. A tap first checks that there are questions and enough coins, then either enters at once
 * or pays, waits for the coins to fly and enters. An entry already paid for and still waiting
 * makes the button free and changes its label to continue.
 */
#include "games/trivia/lobby/QZRPlayButton.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/counters/CoinCounter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "features/quizmeta/FreeWay.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/completion/QZRStarMultiplierPicker.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"

DESCRIBE(QZRPlayButton, ButtonPlayGame) {
  REQUIRED(entryCostText, coinAnim, coinFlyTo, playTextGO, playTextFtuxGO, sparkles);
  FIELDS(costStartLevel);
  Function(QZRStarMultiplierPicker::kChanged, &QZRPlayButton::OnStarMultiChanged);
}
static const StagePart parts[] = {
    {kTrivia, StagePart::Motto, 0, "games/trivia/lobby/Motto"},
    {kTrivia, StagePart::RailLeft, 20, "social/tournaments/Entry"},
};

int QZRPlayButton::entryCost() {
  return QZREcon::Get().dynamicQuizEntryCost();
}

// The entry to a level of an event that has gone is good for any quiz.
static bool EntryWaits() {
  return KeptQuiz::Waits(false) ||
         (KeptQuiz::Waits(true) && !QZRSpecialCategoriesEventHandler::HasNextLevel());
}

bool QZRPlayButton::free() const {
  // With the default of 3, players below level 3 pay nothing.
  return EntryWaits() || MetaGame().PlayerLevel() < costStartLevel;
}

void QZRPlayButton::SetupPlayText() {
  // The base sets its own label first, and a waiting entry then replaces it.
  ButtonPlayGame::SetupPlayText();
  if (EntryWaits()) buttonLabel->SetText(Localization::Localize("continue_upper", "CONTINUE"));
  playTextGO->SetActive(!free());
  playTextFtuxGO->SetActive(free());
}

void QZRPlayButton::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, QZRStarMultiplierPicker::kChanged);
  Prices::changed.Add(this, &QZRPlayButton::OnStarMultiChanged);
  ButtonPlayGame::OnStart();
  useCustomSound = true;
  entryCostText->Set(entryCost());
}

// Also after each answer of the server, which may bring another level.
void QZRPlayButton::OnStarMultiChanged() {
  SetupPlayText();
  // Counts only when the price differs, as this also runs when it has not changed.
  if (entryCostText->CurrentTextValue() != entryCost()) entryCostText->CountUp(entryCost(), 0.2f);
}

void QZRPlayButton::OnButtonClick() {
  if (!EntryWaits() && !QZRDataParser::Instance()->CanOffer()) {  // the fee would buy nothing
    MetaGame().ShowNext("QZROutOfQuestionsPopup");
    return;
  }
  if (!free() && !FreeWay::Affords({entryCost()}, TrackerPurchasePoints::Unknown, this)) return;
  // Disabled before the coins fly, so a second tap during the wait cannot pay again.
  button->SetInteractable(false);
  if (free()) return Enter();
  StartRoutine(Pay());
}

Routine QZRPlayButton::Pay() {
  CancelTimer("level");  // it shows what he pays until the coins have flown
  PlaySound(GeneralClip::CoinDeposit);
  KeptQuiz::Enter(false, entryCost(), "Start Quiz");
  // One coin flies for each ten of the fee: 100 sends 10.
  coinAnim->GetParticles()->PlayParticles(coinFlyTo->worldPosition(), entryCost() / 10, false);
  sparkles->object()->SetActive(false);
  // Input is off for the length of the animation. The two calls must stay paired, or the player
  // could touch nothing afterwards.
  Input::SwitchOff(this);
  co_await Seconds(1.25f);
  Input::SwitchOn(this);
  Enter();
}

void QZRPlayButton::Enter() {
  if (EntryWaits()) KeptQuiz::UseEntryFor(false);
  KeptQuiz::Enter(false, 0, {});  // where it is free
  // Set before the base handles the click, since that is what goes on to the game.
  QZRMainController::_entryType = QZRMainControllerEntry::normal;
  ButtonPlayGame::OnButtonClick();
}
