#include "social/account/RestoreProgressManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Receipts.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"
#include "engine/scene/Type.h"
#include "net/JsonApiRequester.h"
#include "net/JsonDictionary.h"
#include "net/ServerHandler.h"
#include "social/account/SignInWithApplePlugin.h"
#include "social/account/WGRestoreProgressionPopup.h"
#include "ui/windows/StartPopups.h"

#include <tuple>

DESCRIBE(RestoreProgressManager, Component) {
  Function(ServerHandler::ONSERVERRESPONDED, &RestoreProgressManager::OnServerResponded);
}
static const GameManager<RestoreProgressManager> restoreProgressManager(kAllGames,
                                                                        "RestoreProgress", 60);

static constexpr std::string_view kBegunWith = "rpm_begun_with";
static constexpr int kUntold = 1, kTold = 2;

// The window tells it whenever it is opened, and comes by itself until it has.
static bool IsSignedOutUntold() {
  return Prefs::GetInt(RestoreProgressManager::SIGNED_OUT) == kUntold;
}

// Also where the menu has no such window, as he may sign in elsewhere.
static const StartPopup restoreProgressDue(kAllGames, 120, [](Arrival&) {
  if (RestoreProgressManager::Instance() &&
      (RestoreProgressManager::HasPreviousProgression() || IsSignedOutUntold()))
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
  FIELDS(login, player, lastPlayed, level, coins, left, shares, stays);
  Field("golden_currency", &Described::goldenCurrency).Mark("prefs", "goldenCurrency");
  Field("is_new", &Described::isNew);
}

bool RestoreProgressManager::Progression::IsFurtherThan(const Progression& other) const {
  return std::tie(level, coins) > std::tie(other.level, other.coins);
}

RestoreProgressManager::Progression RestoreProgressManager::OfThisGame() {
  const Player& player = *App::Player();
  Progression own;
  own.lastPlayed = DateTimeCheat::UtcNow();
  own.level = player.level();
  own.coins = player.credits();
  own.goldenCurrency = player.stars();
  return own;
}

bool RestoreProgressManager::HasPreviousProgression() {
  return !Prefs::GetString(PREVIOUS_PROGRESSION).empty();
}

void RestoreProgressManager::InitKestrelSingleton() {
  GoOnAsBegun();
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
  if (HasPreviousProgression())
    previousProgression =
        Progression::Deserialize(Prefs::GetString(PREVIOUS_PROGRESSION)).value_or(Progression());
}

// ---- who is signed in ----

// Nobody while he chooses. After a new installation he is not asked any more, but told.
static const Step whoIsSignedIn(kAllGames, ServerHandler::PlayerUploads(), 0, [](Json& user) {
  if (RestoreProgressManager::HasPreviousProgression())
    user.Set("email", "").Set("verified_email", "False").Set("apple_user_id", "");
});

void RestoreProgressManager::OnServerResponded(Notification& notification) {
  const Json& answer = notification.data["response"];
  const bool decides = HasPreviousProgression();  // the server may have heard it already
  if (answer.Has("signed_in_as") && !decides) HearWhoIsSignedIn(answer["signed_in_as"].Text());
  UpdateLoginStatus();
}

// Another game of his, on another device, may have told this one another address.
void RestoreProgressManager::HearWhoIsSignedIn(const std::string& account) {
  Player& player = *App::Player();
  if (account.empty()) {
    ForgetAccount();
    Prefs::SetInt(SIGNED_OUT, kUntold);
  } else {
    (player.properties->verifiedEmail ? player.email : player.properties->appleUserId) = account;
  }
  player.SaveState();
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

// On other devices, too, somebody may sign in to this game.
Json RestoreProgressManager::OfThisLogin(Json body) const {
  return App::Player()->SentFromHere(body).Set("login", login_);
}

void RestoreProgressManager::SetAppleId(const std::string& id) {
  App::Player()->properties->appleUserId = id;
  App::Player()->properties->Save(true);
  if (SignInWithApplePlugin::IsSupported())
    SignInWithApplePlugin::Instance()->UpdateCredentialStatus();
  UpdateLoginStatus();
}

void RestoreProgressManager::OnEmailLogin(std::string_view email) {
  if (address_ != email) login_ = Ledger::NewName();
  address_ = email;
  App::ApiRequester()->DoPost(Address("login"), OfThisLogin(Json().Set("email", email)),
                              {this, &RestoreProgressManager::OnServerResponse}, kOptions);
}

void RestoreProgressManager::OnAppleLogin(std::string_view appleUserId) {
  const std::string id(appleUserId);
  address_.clear();
  login_ = Ledger::NewName();
  SetAppleId("");  // until the server has said to which game it leads, nobody is signed in with it
  const auto then = [this, id](const Json& answer) {
    if (answer["success"].Bool()) {
      if (loginMethod == LoginMethod::EMAIL) ForgetAccount();  // one account at a time
      SetAppleId(id);
    }
    OnServerResponse(answer);
  };
  App::ApiRequester()->DoPost(Address("login"), OfThisLogin(Json().Set("apple_user_id", id)),
                              {this, then}, kOptions);
}

void RestoreProgressManager::ConfirmVerificationCode(std::string_view code) {
  const Json body = OfThisLogin(Json().Set("code", code).Set("email", address_));
  App::ApiRequester()->DoPut(Address("verification"), body,
                             {this, &RestoreProgressManager::OnServerResponse}, kOptions);
}

void RestoreProgressManager::ConfirmImport(bool importProgression) {
  // Since he was asked, another login may have failed.
  if (previousProgression) login_ = previousProgression->login;
  Json body = OfThisLogin(Json().Set("import", importProgression ? 1 : 0));
  if (previousProgression) body.Set("shown", previousProgression->player);
  if (importProgression) WholePlayer::AddTo(body);  // he may come back to what he has done here
  Decide(body);
}

void RestoreProgressManager::Decide(const Json& body) {
  // The server may have forgotten that he signed in. Then he does so again.
  const auto then = [this, body](const Json& answer) {
    if (answer.Has("join_first")) {
      Json joined = body;
      WholePlayer::AddTo(joined, answer["join_first"]);
      return Decide(joined);
    }
    const bool refused =
        answer.Has("success") && !answer["success"].Bool() && !answer.Has("error_status");
    refused ? LogoutRequest() : OnServerResponse(answer);
  };
  App::ApiRequester()->DoPut(Address("login"), body, {this, then}, kOptions);
}

void RestoreProgressManager::LogoutRequest() {
  ForgetAccount();
  Prefs::DeleteKey(PREVIOUS_PROGRESSION);
  previousProgression.reset();
  App::Player()->SaveState();
  App::ApiRequester()->DoDelete(Address("login"), {this, &RestoreProgressManager::OnServerResponse},
                                OfThisLogin({}), kOptions);
}

// ---- answers ----

void RestoreProgressManager::OnServerResponse(const Json& answer) {
  if (answer["success"].Bool() && Understand(answer)) return;
  UpdateLoginStatus();  // who signs out is out, also without a network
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
    const Json& found = answer["progression"];
    Progression progression;
    progression.Decode(found);
    progression.login = login_;
    progression.lastPlayed = JsonDictionary::ConvertToUTC(found["last_played"].Decimal());
    previousProgression = progression;
    Prefs::SetString(PREVIOUS_PROGRESSION, progression.Serialize());
    OnImportResponded(ServerResponse::PreviousProgression);
  } else if (status == "email_confirmation") {
    OnImportResponded(ServerResponse::WaitingVerification);
  } else if (status == "logout") {
    UpdateLoginStatus();
    OnImportResponded(ServerResponse::LogoutComplete);
  } else if (status == "new_user") {
    Prefs::DeleteKey(PREVIOUS_PROGRESSION);  // until the server knows, the address leads there
    previousProgression.reset();
    Prefs::DeleteKey(SIGNED_OUT);
    // While he chose, the server heard that nobody is signed in.
    ServerHandler::SendSoon();
    if (answer.Has("given_up")) {
      for (const auto& [player, save] : answer["given_up"].Members())
        Receipts::ComeFrom(Receipts::In(Json::Parse(save["copy"].Text()).value_or(Json())));
      ServerHandler::PurchasesSynchronised().Run();
      ServerHandler::Instance()->RequestDataFlush();  // which tells whose orders are his now, too
    }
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
  if (!answer["begins_anew"].Bool() && !Player::IsPossibleLevel(answer["user"]["level"].Int()))
    return false;
  const Json imported = Json()
                            .Set("imported_user", ToText(true))
                            .Set(PREVIOUS_PROGRESSION, {})
                            .Set(SIGNED_OUT, {})
                            .Set("old_support_id", answer["old_support_id"].Text());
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
  Json begun = Prefs::GetJson(kBegunWith);
  if (!begun.IsObject()) return;
  const Deeds::TimePasses noDeed;  // he has earned it elsewhere
  if (begun["begins_anew"].Bool()) begun.Edit("user").Set("level", 1);  // only with one is it taken
  ServerHandler::Instance()->UpdatedFromServer(begun, true);
  PlayerProperties& player = *App::Player()->properties;
  player.imported = !begun["begins_anew"].Bool();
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
