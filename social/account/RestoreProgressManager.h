#pragma once
// Signs the player in by e-mail or with an Apple account, and takes over the progress of an earlier
// player if the game server knows one. Every request ends in one of the two events, so whoever
// waits for it never waits for ever; WGRestoreProgressionPopup does.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "net/JsonSerializable.h"

struct Notification;

enum class LoginMethod { NONE = 0, EMAIL = 1, APPLE = 2 };

enum class ServerResponse {
  WaitingVerification = 0,  // a code is on its way to the e-mail address
  LoginComplete = 1,
  ImportSuccess = 2,
  LogoutComplete = 3,
  PreviousProgression = 4,  // an earlier player was found; take over its progress?
};

class RestoreProgressManager : public KestrelSingleton<RestoreProgressManager> {
 public:
  static constexpr std::string_view PREVIOUS_PROGRESSION = "rpm_previous_progression";
  static constexpr std::string_view SIGNIN_REMINDER_SHOWN = "rpm_sign_in_reminder_shown";
  static constexpr std::string_view SIGNED_OUT = "rpm_signed_out";
  static constexpr int REQUEST_TIMEOUT = 20;  // seconds

  // How far the player of a game got.
  struct Progression : JsonSerializable<Progression> {
    DateTime lastPlayed;  // UTC
    int level = 0;
    Decimal coins, goldenCurrency;
    bool left = false;      // somebody has left it: the account leads elsewhere
    bool signedIn = false;  // he is, whatever he chooses
    DateTime offered;       // UTC

    bool IsFurtherThan(const Progression& other) const;
  };
  static Progression OfThisGame();

  static Event<bool> OnServerError;  // true: there was no connection
  static Event<ServerResponse> OnImportResponded;

  // ---- requests ----
  void OnEmailLogin(std::string_view email);
  void OnAppleLogin(std::string_view appleUserId);
  void ConfirmVerificationCode(std::string_view code);
  void ConfirmImport(bool importProgression);
  void DeclineChoice();  // he stays where he is
  void LogoutRequest();  // the device goes on with a copy of the game

  // ---- state ----
  LoginMethod loginMethod = LoginMethod::NONE;
  bool IsLoggedIn() const { return loginMethod != LoginMethod::NONE; }
  std::optional<Progression> previousProgression;  // while the player has to decide about it
  static bool HasPreviousProgression();            // and still can
  // The account leads to another game by now, and none to this one.
  static bool IsSignedOut();
  static void SignedOutWasTold();
  bool leavesWholeCopy = true;  // false: with a newcomer's balances, as he has done so often
  int minutesToWait = 0;        // after too many wrong codes

  // ---- players far in the game are reminded once to sign in ----
  bool ShouldShowReminder() const;
  void ShowSignInReminder();
  static bool ReminderPopupShown();
  static void SetReminderPopupShown(bool shown);

  // ---- told by the server ----
  void OnServerResponse(const Json& answer);           // to one of the requests
  void OnServerResponded(Notification& notification);  // the player was synchronised

  void OnStart() override { loginMethod = PresentMethod(); }

 protected:
  void InitKestrelSingleton() override;

 private:
  void AfterSaving(const Action& ask);
  void EndLogin(const Json& params);
  bool Understand(const Json& answer);
  void ForgetChoice();
  bool Import(const Json& answer);
  void BeginWithoutSave(const Json& answer);
  void GoOnAsBegun();
  void SetAppleId(const std::string& id);
  void ForgetAccount();
  void HearWhoIsSignedIn(const Json& account);
  static LoginMethod PresentMethod();
  void UpdateLoginStatus();

  // To which the code was sent. The player's own may be another one again: that of a record that
  // has come meanwhile.
  std::string address_;
};
