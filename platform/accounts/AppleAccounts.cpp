/*
 * Keeps one stored flag for whether the device offers this sign-in, and turns the outcome of an
 * account sheet into a user id or an empty text.
 */
#include "platform/accounts/AppleAccounts.h"

#include "engine/play/KeptState.h"
#include "platform/accounts/AccountSheet.h"

// This is the sheet's heading and also part of the hashed id: another text here would give every
// player a new id.
static constexpr std::string_view kAppleAccountsService = "Apple account";
static const KeptState appleAccountsKept("apple", KeptState::Of::Device);

bool AppleAccounts::Offered() {
  return appleAccountsKept.Read()["offered"].Bool();
}

void AppleAccounts::SetOffered(bool offered) {
  appleAccountsKept.Write(Json().Set("offered", offered));
}

void AppleAccounts::SignIn(Callback<void(const std::string&)> then) {
  AccountSheet::Show(kAppleAccountsService, "Sign in to this game?",
                     [then](AccountSheet::Outcome outcome) {
                       then(outcome == AccountSheet::Outcome::kAccepted
                                ? AccountSheet::AccountId(kAppleAccountsService)
                                : "");
                     });
}
