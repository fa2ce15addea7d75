/*
 * Puts a question to the player and gives the outcome to the one who asked. Show opens a sheet,
 * which waits for Accept, Cancel or the next Show; when the outcome is known beforehand, it
 * answers without one. The driver's command sets the outcome for the next question, and the solver
 * reports an open sheet as something that waits.
 */
#include "platform/accounts/AccountSheet.h"

#include "engine/data/Cipher.h"
#include "engine/net/Http.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/accounts/AppleAccounts.h"
#include "platform/accounts/SocialNetwork.h"

using Outcome = AccountSheet::Outcome;
DESCRIBE(AccountSheet, Component) {
  REQUIRED(heading, account, question);
  FUNCTIONS(Accept, Cancel);
}

static std::optional<Outcome>& scripted = PerWorld();
static Ref<AccountSheet> accountSheetShown;

std::string AccountSheet::AccountId(std::string_view service) {
  // Hashing both together gives one device a different id for each service, and the same one again
  // as long as its device id stays.
  return Sha256(Concat(service, DeviceIdPlugin::GetDeviceId())).substr(0, 16);
}

void AccountSheet::Show(std::string_view service, std::string_view question,
                        Callback<void(Outcome)> answer) {
  // The earlier asker hears a cancel before the new sheet is made, so his question is not left
  // open.
  if (accountSheetShown) accountSheetShown->Cancel();
  // Being offline comes first and leaves a scripted outcome in place for the next question with a
  // connection. Otherwise the exchange takes it out, so it serves only once.
  const std::optional<Outcome> known =
      Http::offline() ? Outcome::kFailed : std::exchange(scripted, std::nullopt);
  auto* const sheet =
      known ? nullptr : Resources::Make<AccountSheet>("platform/AccountSheet", nullptr);
  if (!sheet) {
    // The delay lets Show return before the answer runs. If no outcome was known, the sheet could
    // not be made, and that counts as failed.
    Tween::Delay(nullptr, 0, [=] { answer(known.value_or(Outcome::kFailed)); });
    return;
  }
  accountSheetShown = sheet;
  sheet->object()->Survive();
  sheet->heading->SetText(service);
  sheet->account->SetText(Concat(kFirstName, " ", kLastName));
  sheet->question->SetText(question);
  sheet->answer_ = std::move(answer);
  Input::TakeKeys(sheet, {sheet, [sheet](const KeyPress& press) {
                            if (press.key == "Back") sheet->Cancel();
                            return true;
                          }});
}

void AccountSheet::Close(Outcome outcome) {
  // Taken out first, because the member goes with the object that is destroyed below.
  const auto answer = std::exchange(answer_, nullptr);
  Input::LeaveKeys(this);
  object()->Destroy();
  answer(outcome);
}

// ---- the driver ----

// No touch reaches the game below.
static const DriverSolver accountQuestion(
    {.name = "an account",
     .present = [] { return bool(accountSheetShown); },
     .solve = [](Driver&, int) { return DriverAnswer::Error("the account waits for an answer"); },
     .layer = 1001});

static DriverAnswer SignIn(Driver&, const std::string& rest) {
  // The blank belongs to the word: "link abc" stores "abc", while "link" alone is refused.
  constexpr std::string_view kLink = "link ";
  if (rest == "accept")
    scripted = Outcome::kAccepted;
  else if (rest == "cancel")
    scripted = Outcome::kCancelled;
  else if (rest == "fail")
    scripted = Outcome::kFailed;
  else if (rest == "apple on" || rest == "apple off")
    AppleAccounts::SetOffered(rest.ends_with("on"));
  else if (rest == "social on" || rest == "social off")
    SocialNetwork::SetLoggedIn(rest.ends_with("on"));
  else if (rest.starts_with(kLink))
    SocialNetwork::SetAppLink(rest.substr(kLink.size()));
  else
    return DriverAnswer::Error("accept, cancel, fail, apple on|off, social on|off or link URL");
  return DriverAnswer::Ok();
}

static const DriverCommand command(
    "signin", "accept|cancel|fail|apple on|off|social on|off|link URL",
    "the outcome of the next account sheet; whether the device offers Apple's sign-in; what the "
    "social network knows at the next start: that the player is logged in, a link he followed",
    SignIn, DriverCommand::kFromAfar);
