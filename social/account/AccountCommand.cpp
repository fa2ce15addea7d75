// Signs in by e-mail without the windows, which not every game has in the same place.

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/play/Driver.h"
#include "engine/play/WorldServer.h"
#include "social/account/RestoreProgressManager.h"

static std::string CodeFor(const std::string& address) {
  const Json mails = WorldServer::Ask("GET", "/local/mails").body;
  std::string code;
  for (const Json& mail : mails)
    if (mail["to"].Text() == ToLower(address)) code = mail["code"].Text();  // the last one counts
  return code;
}

// One step at a time: the game begins anew when he has signed out, with another device's save, and
// with the progress that is found.
static DriverAnswer SignIn(Driver& driver, const std::string& words) {
  constexpr int kMostSteps = 30;
  const std::string address = words.substr(0, words.find(' '));
  if (address.empty()) return DriverAnswer::Error("with which address?");
  for (int step = 0; step < kMostSteps; ++step, driver.Wait(0.5)) {
    driver.Idle();
    const Ref<RestoreProgressManager> restore = RestoreProgressManager::Instance();
    if (!restore) continue;
    const auto& found = restore->previousProgression;
    if (found && !found->signedIn) {
      restore->ConfirmImport(!words.ends_with(" keep"));
    } else if (restore->IsLoggedIn()) {
      if (App::Player()->email == address) return DriverAnswer::Ok();
      restore->LogoutRequest();
    } else {
      RestoreProgressManager::SignedOutWasTold();
      App::Player()->email = address;
      restore->OnEmailLogin(address);
      driver.Idle();
      if (restore) restore->ConfirmVerificationCode(CodeFor(address));
    }
  }
  return DriverAnswer::Error("the server refuses");
}

static const DriverCommand account(
    "account", "ADDRESS [keep]",
    "signs in by e-mail, and goes on with the progress that is found, or keeps this game", SignIn);
