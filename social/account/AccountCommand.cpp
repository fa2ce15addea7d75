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

static DriverAnswer SignIn(Driver& driver, const std::string& words) {
  const std::string address = words.substr(0, words.find(' '));
  const bool keepsThisGame = words.ends_with(" keep");
  const auto restore = [] { return RestoreProgressManager::Instance(); };
  if (address.empty() || !restore()) return DriverAnswer::Error("with which address?");
  driver.Idle();
  const auto isAnother = [&] {
    return !restore() || (restore()->IsLoggedIn() && App::Player()->email != address);
  };
  // Before it begins anew with a copy, it may do so with another device's save.
  for (int tries = 0; tries < 30 && isAnother(); ++tries) {
    if (restore()) restore()->LogoutRequest();
    driver.Idle();
    driver.Wait(0.1);
  }
  if (isAnother()) return DriverAnswer::Error("he is still signed in");
  RestoreProgressManager::SignedOutWasTold();
  App::Player()->email = address;
  App::Player()->SaveState();
  const Ref<RestoreProgressManager> asked = restore();
  asked->OnEmailLogin(address);
  driver.Idle();
  if (!asked) return SignIn(driver, words);  // the game began anew with another device's save
  restore()->ConfirmVerificationCode(CodeFor(address));
  driver.Idle();
  if (restore()->previousProgression) restore()->ConfirmImport(!keepsThisGame);
  driver.Idle();
  // With that progress the game starts anew.
  const auto signedIn = [&] { return restore() && restore()->IsLoggedIn(); };
  int seconds = 0;
  do driver.Wait(1);
  while (++seconds < 10 && !signedIn());
  return signedIn() ? DriverAnswer::Ok() : DriverAnswer::Error("the server refuses");
}

static const DriverCommand account(
    "account", "ADDRESS [keep]",
    "signs in by e-mail, and goes on with the progress that is found, or keeps this game", SignIn);
