#include "platform/accounts/AppleAccounts.h"

#include "engine/play/KeptState.h"
#include "platform/accounts/AccountSheet.h"

static constexpr std::string_view kService = "Apple account";
static const KeptState kept("apple", KeptState::Of::Device);

bool AppleAccounts::Offered() {
  return kept.Read()["offered"].Bool();
}

void AppleAccounts::SetOffered(bool offered) {
  kept.Write(Json().Set("offered", offered));
}

void AppleAccounts::SignIn(Callback<void(const std::string&)> then) {
  AccountSheet::Show(kService, "Sign in to this game?", [then](AccountSheet::Outcome outcome) {
    then(outcome == AccountSheet::Outcome::kAccepted ? AccountSheet::AccountId(kService) : "");
  });
}
