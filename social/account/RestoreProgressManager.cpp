#include "social/account/RestoreProgressManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Receipts.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "net/JsonApiRequester.h"
#include "net/JsonDictionary.h"
#include "net/ServerHandler.h"
#include "platform/outside/Outside.h"
#include "social/account/SignInWithApplePlugin.h"
#include "social/account/WGRestoreProgressionPopup.h"
#include "ui/windows/StartPopups.h"

#include <cmath>
#include <tuple>

DESCRIBE(RestoreProgressManager, Component) {
  Function(ServerHandler::ONSERVERRESPONDED, &RestoreProgressManager::OnServerResponded);
}
static const GameManager<RestoreProgressManager> restoreProgressManager(kAllGames,
                                                                        "RestoreProgress", 60);

static constexpr std::string_view kBegunWith = "rpm_begun_with";

// Of SIGNED_OUT. The window tells it whenever it is opened, and comes by itself until it has.
static constexpr int kUntold = 1, kTold = 2;

// Also where the menu has no such window, as he may sign in elsewhere.
static const StartPopup restoreProgressDue(kAllGames, 120, [](Arrival&) {
  if (RestoreProgressManager::Instance() &&
      (RestoreProgressManager::HasPreviousProgression() ||
       Prefs::GetInt(RestoreProgressManager::SIGNED_OUT) == kUntold))
    MetaGame().ShowPanelryMonolith<WGRestoreProgressionPopup>();
});
static const StartRequest signInReminder(kAllGames, 125, [](Arrival&) {
  RestoreProgressManager* const restore = RestoreProgressManager::Instance();
  if (restore && MetaGame().supportsRestoreProgression() &&
      !RestoreProgressManager::HasPreviousProgression() && restore->ShouldShowReminder())
    restore->ShowSignInReminder();
});

Event<bool> RestoreProgressManager::OnServerError;
Event<ServerResponse> RestoreProgressManager::OnImportResponded;

static void PostImported(RestoreProgressManager* sender, Json data = {}) {
  NotificationCenter::DefaultCenter()->PostNotification(
      sender, ServerHandler::ONSERVERIMPORTRESPONDED, std::move(data));
}

// ---- the progress that waits for a decision ----

DESCRIBE(RestoreProgressManager::Progression) {
  FIELDS(lastPlayed, level, coins, left, signedIn, offered);
  Field("golden_currency", &Described::goldenCurrency).Mark("prefs", "goldenCurrency");
}

bool RestoreProgressManager::Progression::IsFurtherThan(const Progression& other) const {
  return std::tie(level, coins) > std::tie(other.level, other.coins);
}

RestoreProgressManager::Progression RestoreProgressManager::OfThisGame() {
  const Player& player = *App::Player();
  Progression own;
  own.lastPlayed = own.offered = DateTimeCheat::UtcNow();
  own.level = player.level();
  own.coins = player.credits();
  own.goldenCurrency = player.stars();
  return own;
}

static RestoreProgressManager::Progression Found(const Json& answer, bool signedIn) {
  RestoreProgressManager::Progression found;
  found.Decode(answer["progression"]);
  found.lastPlayed = JsonDictionary::ConvertToUTC(answer["progression"]["last_played"].Decimal());
  found.signedIn = signedIn;
  found.offered = DateTimeCheat::UtcNow();
  return found;
}

// Then the server has forgotten it. Somebody else may have the device by now.
bool RestoreProgressManager::HasPreviousProgression() {
  constexpr double kMostMinutes = 15;
  const auto waiting = Progression::Deserialize(Prefs::GetString(PREVIOUS_PROGRESSION));
  return waiting &&
         std::abs((DateTimeCheat::UtcNow() - waiting->offered).totalMinutes()) < kMostMinutes;
}

void RestoreProgressManager::InitKestrelSingleton() {
  GoOnAsBegun();
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
  previousProgression = Progression::Deserialize(Prefs::GetString(PREVIOUS_PROGRESSION));
  if (previousProgression && !HasPreviousProgression()) ForgetChoice();
}

// He is signed in no more than he was before.
void RestoreProgressManager::ForgetChoice() {
  if (!previousProgression->signedIn) ForgetAccount();
  App::Player()->SaveState();
  Prefs::DeleteKey(PREVIOUS_PROGRESSION);
  previousProgression.reset();
}

// ---- who is signed in ----

void RestoreProgressManager::OnServerResponded(Notification& notification) {
  const Json& answer = notification.data["response"];
  if (previousProgression && !HasPreviousProgression())
    ForgetChoice();
  else if (answer.Has("signed_in_as") && !previousProgression)
    HearWhoIsSignedIn(answer["signed_in_as"]);
  UpdateLoginStatus();
}

// On another of his devices he may have signed in, or have kept another game with that account.
void RestoreProgressManager::HearWhoIsSignedIn(const Json& account) {
  Player& player = *App::Player();
  ForgetAccount();
  Prefs::SetInt(SIGNED_OUT, account.empty() ? kUntold : 0);
  player.email = account["email"].Text();
  player.properties->verifiedEmail = account["verified_email"].Bool();
  SetAppleId(account["apple_user_id"].Text());
  player.SaveState();
  if (IsLoggedIn()) OnImportResponded(ServerResponse::LoginComplete);
}

void RestoreProgressManager::ForgetAccount() {
  Player& player = *App::Player();
  player.email.clear();
  player.properties->verifiedEmail = false;
  if (loginMethod == LoginMethod::APPLE) SignInWithApplePlugin::Instance()->Logout();
}

bool RestoreProgressManager::IsSignedOut() {
  return Prefs::GetInt(SIGNED_OUT) != 0;
}

void RestoreProgressManager::SignedOutWasTold() {
  if (IsSignedOut()) Prefs::SetInt(SIGNED_OUT, kTold);
}

LoginMethod RestoreProgressManager::PresentMethod() {
  const Player& player = *App::Player();
  if (player.properties->verifiedEmail && !player.email.empty()) return LoginMethod::EMAIL;
  return SignInWithApplePlugin::IsLoggedIn() ? LoginMethod::APPLE : LoginMethod::NONE;
}

void RestoreProgressManager::UpdateLoginStatus() {
  const bool wasLoggedIn = IsLoggedIn();
  loginMethod = PresentMethod();
  // The server tells it to a new installation here.
  if (wasLoggedIn != IsLoggedIn()) ServerHandler::SendSoon();
  if (!wasLoggedIn || IsLoggedIn()) return;
  Log::Info("Sign out from leagues");
  PostImported(this);
}

// ---- requests ----

static std::string Address(std::string_view what) {
  return Concat("/api/imports/", EscapeUrl(App::Player()->id), "/", what);
}
static constexpr RequestOptions kOptions{.timeout = RestoreProgressManager::REQUEST_TIMEOUT};

static void Send(std::string_view verb, std::string_view what, const Json& body,
                 const JsonApiRequester::OnComplete& then) {
  App::ApiRequester()->Do(verb, Address(what), App::Player()->SentFromHere(body), then, kOptions);
}

void RestoreProgressManager::EndLogin(const Json& params) {
  App::ApiRequester()->DoDelete(Address("login"), {this, &RestoreProgressManager::OnServerResponse},
                                params, kOptions);
}

// His account's other devices, and he when he is back, go on with what was done here.
void RestoreProgressManager::AfterSaving(const Action& ask) {
  const auto then = [=](bool isSaved) { isSaved ? ask() : OnServerError(true); };
  ServerHandler::Instance()->RequestDataFlush(true, false, {this, then});
}

void RestoreProgressManager::SetAppleId(const std::string& id) {
  App::Player()->properties->appleUserId = id;
  App::Player()->properties->Save(true);
  if (SignInWithApplePlugin::IsSupported())
    SignInWithApplePlugin::Instance()->UpdateCredentialStatus();
  UpdateLoginStatus();
}

void RestoreProgressManager::OnEmailLogin(std::string_view email) {
  address_ = email;
  Send("POST", "login", Json().Set("email", email),
       {this, &RestoreProgressManager::OnServerResponse});
}

void RestoreProgressManager::OnAppleLogin(std::string_view appleUserId) {
  const std::string id(appleUserId);
  SetAppleId("");  // until the server has said to which game it leads, nobody is signed in with it
  const auto then = [this, id](const Json& answer) {
    if (answer["success"].Bool()) SetAppleId(id);
    OnServerResponse(answer);
  };
  AfterSaving({this, [=, this] {
                 Send("POST", "login", Json().Set("apple_user_id", id), {this, then});
               }});
}

void RestoreProgressManager::ConfirmVerificationCode(std::string_view code) {
  Outside::CloseNotice();
  const Json sent = Json().Set("code", code).Set("email", address_);
  AfterSaving({this, [=, this] {
                 Send("PUT", "verification", sent,
                      {this, &RestoreProgressManager::OnServerResponse});
               }});
}

void RestoreProgressManager::ConfirmImport(bool importProgression) {
  // The server may have forgotten that he signed in. Then he does so again.
  const auto then = [this](const Json& answer) {
    const bool refused =
        answer.Has("success") && !answer["success"].Bool() && !answer.Has("error_status");
    refused ? DeclineChoice() : OnServerResponse(answer);
  };
  const Json choice = Json().Set("import", importProgression ? 1 : 0);
  const Action ask([=, this] { Send("PUT", "login", choice, {this, then}); });
  importProgression ? AfterSaving(ask) : ask();
}

void RestoreProgressManager::DeclineChoice() {
  if (previousProgression) ForgetChoice();
  EndLogin({});
}

void RestoreProgressManager::LogoutRequest() {
  AfterSaving({this, [this] { EndLogin(Json().Set("copy", leavesWholeCopy ? "whole" : "poor")); }});
}

// ---- answers ----

void RestoreProgressManager::OnServerResponse(const Json& answer) {
  if (answer["success"].Bool() && Understand(answer)) return;
  leavesWholeCopy = !answer["copied_often"].Bool();
  minutesToWait = answer["wait"].Int();
  Log::Warning("RestoreProgressManager: Login Error :", answer);
  OnServerError(answer.Has("error_status"));
}

// False for an answer that leads nowhere: whoever waits has to be told.
bool RestoreProgressManager::Understand(const Json& answer) {
  if (answer["verified"].Bool()) {
    App::Player()->properties->verifiedEmail = true;
    App::Player()->properties->Save(true);
    UpdateLoginStatus();
  }
  const std::string status = answer["status"].Text();
  if (status == "imported") {
    if (!Import(answer)) return false;
    OnImportResponded(ServerResponse::ImportSuccess);
  } else if (status == "progression") {
    previousProgression = Found(answer, false);
    Prefs::SetString(PREVIOUS_PROGRESSION, previousProgression->Serialize());
    OnImportResponded(ServerResponse::PreviousProgression);
  } else if (status == "email_confirmation") {
    Outside::AwaitMail(address_);
    OnImportResponded(ServerResponse::WaitingVerification);
  } else if (status == "logout") {
    if (answer.Has("user")) {
      ForgetAccount();
      App::Player()->SaveState();
      WholePlayer::LeaveCopyTo(answer["user"]["id"].Text(), leavesWholeCopy,
                               [] { Prefs::SetInt(SIGNED_OUT, kUntold); });
    }
    UpdateLoginStatus();
    OnImportResponded(ServerResponse::LogoutComplete);
  } else if (status == "new_user") {
    Prefs::DeleteKey(PREVIOUS_PROGRESSION);  // until the server knows, the address leads there
    previousProgression.reset();
    Prefs::DeleteKey(SIGNED_OUT);
    UpdateLoginStatus();
    OnImportResponded(ServerResponse::LoginComplete);
  } else {
    return false;
  }
  return true;
}

// All or nothing: an answer is checked before any of it is taken, and reaches the disk in one
// flush. The game starts anew, for what stands on the screen is that of the player before.
bool RestoreProgressManager::Import(const Json& answer) {
  if (!Player::IsPossibleLevel(answer["user"]["level"].Int())) return false;
  const Json next = answer.Has("progression") ? Json(Found(answer, true).Serialize()) : Json();
  Json imported = Json()
                      .Set("imported_user", ToText(true))
                      .Set(PREVIOUS_PROGRESSION, next)
                      .Set(SIGNED_OUT, {})
                      .Set("old_support_id", answer["old_support_id"].Text());
  // With whoever left this game before. From here they don't go anywhere once more.
  if (answer["purchases_went_along"].Bool()) imported.Set(Receipts::kReceipts, {});
  if (!WholePlayer::ComesBack(answer, imported)) {
    if (!ServerHandler::IsSound(answer)) return false;
    BeginWithoutSave(answer);
  }
  previousProgression.reset();
  PostImported(this, Json().Set("response", answer));
  return true;
}

// As on a new device, with all that the server's record tells of him.
void RestoreProgressManager::BeginWithoutSave(const Json& answer) {
  const bool bringsBought = !answer["keeps_purchases"].Bool();
  WholePlayer::StartAnewAs(answer["user"]["id"].Text(), Json::EmptyObject, bringsBought, [answer] {
    for (const std::string_view key : {PREVIOUS_PROGRESSION, SIGNED_OUT}) Prefs::DeleteKey(key);
    Prefs::SetJson(kBegunWith, answer);
  });
}

void RestoreProgressManager::GoOnAsBegun() {
  const Json begun = Prefs::GetJson(kBegunWith);
  if (!begun.IsObject()) return;
  const Deeds::TimePasses noDeed;  // he has earned it elsewhere
  ServerHandler::Instance()->UpdatedFromServer(begun, true);
  PlayerProperties& player = *App::Player()->properties;
  player.imported = true;
  player.oldSupportId = begun["old_support_id"].Text();
  SetAppleId(player.appleUserId);
  App::Player()->SaveState();
  Prefs::DeleteKey(kBegunWith);
}

// ---- the reminder ----

bool RestoreProgressManager::ShouldShowReminder() const {
  constexpr int kLevel = 85;
  return !IsLoggedIn() && MetaGame().PlayerLevel() >= kLevel && !ReminderPopupShown();
}

void RestoreProgressManager::ShowSignInReminder() {
  auto* const popup = MetaGame().ShowPanelryMonolith<WGRestoreProgressionPopup>();
  if (!popup) return;
  popup->showReminder = true;
  SetReminderPopupShown(true);
}

bool RestoreProgressManager::ReminderPopupShown() {
  return Prefs::GetInt(SIGNIN_REMINDER_SHOWN) > 0;
}

void RestoreProgressManager::SetReminderPopupShown(bool shown) {
  Prefs::SetInt(SIGNIN_REMINDER_SHOWN, shown ? 1 : 0);
}
