/*
 * Fills the two event windows from the handler passed to Show. Show writes the instruction and the
 * ladder first; then, if the event's own Instance exists, Initialize adds the big prize and the
 * completed state. Attack and raid windows share the wording logic and differ in their labels,
 * patterns and source of the big prize.
 */
#include "events/points/madness/MadnessPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"

// The code below uses these three parts without a null check, so a template has to provide them
// all.
DESCRIBE(AttackMadnessPopup, PointEventPopup) {
  REQUIRED(attackTimesText, grandPrizeText, attackNowButton);
}
DESCRIBE(RaidMadnessPopup, PointEventPopup) {
  REQUIRED(raidTimesText, finalPrizeText, raidNowButton);
}

// Any type other than coins, spins and food gets the golden apple's name, so a new reward type
// needs its own line here.
static std::string NameForPlayers(LDQEventRewardType type) {
  using enum LDQEventRewardType;
  if (type == Coins) return Localization::Localize("points_coins", "Coins");
  if (type == Spins) return Localization::Localize("points_spins", "Spins");
  if (type == Food) return Localization::Localize("points_food", "Food");
  return Localization::Localize("points_golden", MetaGame().GetGoldenAppleNameForGame());
}

std::string MadnessPopup::Instruction(PointEventHandler& handler, std::string_view pattern,
                                      std::string_view plural) {
  // The reward can be null, so this test comes before pointsReq is read; the text for a finished
  // ladder stands in for the instruction.
  const LDQEventRewardData* const reward = handler.GetCurrentReward();
  if (!reward || handler.HasCollectedAllRewards()) return AllCollectedText();
  // With 10 points required and 7 collected, 3 are missing and the English pattern gives "Attack 3
  // times"; with 9 collected it gives "Attack 1 time". Points beyond the requirement give 0, not a
  // negative number.
  const int missing = std::max(0, reward->pointsReq - handler.PointsCollected());
  return Format(pattern, missing, missing > 1 ? plural : "", AmountText(reward->rewardQty),
                NameForPlayers(reward->rewardType));
}

// ---- attacks ----

AttackMadnessEventHandler* AttackMadnessPopup::Handler() {
  return AttackMadnessEventHandler::Instance;
}

void AttackMadnessPopup::OnCreated() {
  attackNowButton->clicked.Add(this, &AttackMadnessPopup::OnMainButtonClicked);
}

void AttackMadnessPopup::Show(PointEventHandler& handler) {
  attackTimesText->SetText(Instruction(
      handler, Localization::Localize("points_attack_times", "Attack {0} time{1} to get {2} {3}"),
      Localization::Localize("points_attack_plural", "s")));
  ShowLadder(handler);
  // The text and ladder above need only the handler passed in. Initialize reads the static
  // Instance without checking it, hence the test here.
  if (Handler()) Initialize();
}

void AttackMadnessPopup::Initialize() {
  grandPrizeText->SetText(Format(Localization::Localize("points_x_spins_upper", "{0} SPINS"),
                                 GetAmountString(Handler()->GetGrandPrizeSpinAmount())));
  // Comes after ShowLadder has run in Show, so the completed look is laid over a ladder already
  // filled in.
  if (Handler()->HasCollectedAllRewards()) ShowCompleted();
}

// ---- raids ----

RaidMadnessEventHandler* RaidMadnessPopup::Handler() {
  return RaidMadnessEventHandler::Instance;
}

void RaidMadnessPopup::OnCreated() {
  raidNowButton->clicked.Add(this, &RaidMadnessPopup::OnMainButtonClicked);
}

void RaidMadnessPopup::Show(PointEventHandler& handler) {
  raidTimesText->SetText(Instruction(
      handler, Localization::Localize("points_raid_times", "Raid {0} time{1} to get {2} {3}"),
      Localization::Localize("points_raid_plural", "s")));
  ShowLadder(handler);
  if (Handler()) Initialize();
}

void RaidMadnessPopup::Initialize() {
  // Without a final prize the label keeps the text it had. With one, the name is upper-cased to go
  // with the amount, as in "500 SPINS".
  if (const LDQEventRewardData* const prize = Handler()->GetFinalPrize())
    finalPrizeText->SetText(Format("{0} {1}", GetAmountString(prize->rewardQty),
                                   ToUpper(NameForPlayers(prize->rewardType))));
  if (Handler()->HasCollectedAllRewards()) ShowCompleted();
}
