/*
 * Shows the tiered piggy with its price and remaining time, and counts the coins up after a level.
 * SetupMain serves both the sale and the preview, since this piggy can be bought before it is
 * full. The set-up methods use PiggyBankV2Handler::Instance unchecked, so it must exist by then.
 */
#include "events/piggy/PiggyBankV2Popup.h"

#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/piggy/PiggyBankV2Handler.h"

DESCRIBE(PiggyBankV2Popup, PiggyPopupBase) {
  REQUIRED(mainWindow, maxedOutImage, bankAmountText, roomText, interstitialBankAmountText);
}

void PiggyBankV2Popup::OnCreated() {
  PiggyPopupBase::OnCreated();
  window().refreshed.Add(this, [this] {
    // A busy window stays open even if the event is over; a later refresh asks again.
    if (!window().busy() && window().handler()->EventCompleted()) Close();
  });
}

void PiggyBankV2Popup::SetupMain() {
  PiggyBankV2Handler& piggy = *PiggyBankV2Handler::Instance;
  ShowView(mainWindow);
  coinRewardAmount = piggy.BankAmountCurrent();
  maxedOutImage->SetActive(piggy.BankFull());
  bankAmountText->SetText(AmountText(coinRewardAmount));
  roomText->SetText(
      piggy.BankFull()
          ? Localization::Localize("piggy_bank_full", "Your piggy bank is full!")
          : Format(Localization::Localize("piggy_bank_room_#", "#currency add coins, up to {0}."),
                   AmountText(piggy.BankAmountMax)));
  openButtonText->SetText(piggy.PricePurchaseString());
  // Must be set before the timer starts, because GetDateString counts down to it.
  dealEndTime = piggy.GetTimeEnd();
  StartTimer();
}

void PiggyBankV2Popup::SetupPreview() {
  SetupMain();
  // Switched on after SetupMain has chosen its view, so the explanation appears together with the
  // main window.
  previewWindow->SetActive(true);
  PlayPreview();
}

// The text gets finer as time runs out: one form for a day or more, a brief one for hours, and a
// clock for the last hour.
std::string PiggyBankV2Popup::GetDateString() const {
  const TimeSpan left = TimeLeft::Until(dealEndTime);
  if (left.days() > 0) return TimeLeft::ToMinutes(left);
  return left.hours() > 0 ? TimeLeft::Brief(left) : ClockText::Short(left);
}

void PiggyBankV2Popup::PlayInterstitialAnimation() {
  const PiggyBankV2Handler& piggy = *PiggyBankV2Handler::Instance;
  CountUp(piggy.BankAmountOld().ToInt(), piggy.BankAmountCurrent().ToInt(),
          [this](int coins) { interstitialBankAmountText->SetText(AmountText(coins)); });
}
