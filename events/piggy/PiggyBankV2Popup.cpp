#include "events/piggy/PiggyBankV2Popup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/piggy/PiggyBankV2Handler.h"

using Popup = PiggyBankV2Popup;
using Piggy = PiggyBankV2Handler;
static const auto described =
    Describe<Popup, PiggyPopupBase>("PiggyBankV2Popup")
        .Required("mainWindow", &Popup::mainWindow)
        .Required("maxedOutImage", &Popup::maxedOutImage)
        .Required("bankAmountText", &Popup::bankAmountText)
        .Required("roomText", &Popup::roomText)
        .Required("interstitialBankAmountText", &Popup::interstitialBankAmountText);

void Popup::OnCreated() {
  PiggyPopupBase::OnCreated();
  window().refreshed.Add(this, [this] {
    if (!window().busy() && window().handler()->EventCompleted()) Close();
  });
}

void Popup::SetupMain() {
  Piggy& piggy = *Piggy::Instance;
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
  dealEndTime = piggy.GetTimeEnd();
  StartTimer();
}

void Popup::SetupPreview() {
  SetupMain();
  previewWindow->SetActive(true);
  PlayPreview();
}

std::string Popup::GetDateString() const {
  const TimeSpan left = TimeLeft::Until(dealEndTime);
  if (left.days() > 0) return TimeLeft::ToMinutes(left);
  return left.hours() > 0 ? TimeLeft::Brief(left) : TimeLeft::Short(left);
}

void Popup::PlayInterstitialAnimation() {
  const Piggy& piggy = *Piggy::Instance;
  CountUp(piggy.BankAmountOld().ToInt(), piggy.BankAmountCurrent().ToInt(),
          [this](int coins) { interstitialBankAmountText->SetText(AmountText(coins)); });
}

void Popup::OnFilled() {
  SetupMain();
  PlayTransition();
}
