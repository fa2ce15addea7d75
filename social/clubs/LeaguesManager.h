#pragma once
// The one object of the clubs, there for the whole run. It asks the server for the first data and
// keeps them fresh, turns golden currency into club points, deals with refused requests, and asks
// before the player leaves a club.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "app/player/Prefs.h"
#include "social/clubs/LeaguesDataController.h"

class AvatarConfig;

namespace KVQ::Social::Leagues {

class LeaguesManager : public KestrelSingleton<LeaguesManager> {
 public:
  using GuildStateChange = Leagues::GuildStateChange;

  // Notices, beside those of LeaguesNotifyType.
  static constexpr std::string_view kErrorShown = "DisplayLeaguesErrorPopup";
  static constexpr std::string_view kRequestFailed = "OnLeaguesRequestFailed";  // in whatever way
  static constexpr std::string_view kNothingToCollect = "NothingToCollectError";
  static constexpr std::string_view kLeftByChoice = "self_leave_guild";  // a source

  // None without the manager.
  static LeaguesDataController* DAO();
  static LeaguesServerController* API();
  static LeaguesChatController* CHAT_API();
  static LeaguesNotifyController* NOTIFY_API();

  static const AvatarConfig& guildAvatarHandler();  // the badges of clubs
  static const AvatarConfig& memberAvatarHandler();

  static bool IsAvailable();  // the player has unlocked clubs
  static bool IsAvailableAndInGuild();
  bool InitialResponseSuccess() const { return _InitialResponseSuccess; }
  bool IsInSeasonRollover = false;
  static TimeSpan GetSeasonTimeRemaining();  // negative once it is over
  // Nothing calls this yet.
  static int GetClubCountByTier(int tier);  // by index, as the server lists them

  // ---- refreshing ----
  static float& RefreshRequestInterval;      // seconds; the chat, while the screens are open
  static float& SlowRefreshRequestInterval;  // everything else
  void RequestInitialData();                 // nothing once it has been answered
  void RequestInitialDataCallback(const Json& response);
  bool WaitFullDataUpdate() const;  // the data are missing or due
  void ResetRefreshTime();          // the chat is fetched in the next frame

  // ---- golden currency becomes points; kept until the server has accepted them ----
  static void OnAppleAwarded(int appleAwarded);
  static void ContributePointsFromWinnings(int goldenCurrencyWinnings,
                                           std::string_view machineName = {}, bool applyLTO = false,
                                           bool bypassCaching = false);
  static void FlushGCContributions();
  static void LoadCachedPoints();
  static void SaveCachedPoints();
  static void RemoveCachedGC(int accepted);
  static inline StoredSetting<int> timesAccepted{"leagues_points_taken"};  // from this device
  static int& cachedPoints;

  // ---- membership ----
  void OnLeaveGuildClicked(int newGuildIdToJoin, bool inviteRequired);  // -1: only leave
  void OnLeaveGuildConfirm();
  void OnLeaveGuildCancel() { guildIdToJoin = -1; }
  void AcceptInvitation(int guildId);
  void OnGuildStatusChanged(GuildStateChange state, std::string_view source = {},
                            int leftGuildId = -1, bool forDisplayOnly = false);

  // ---- trouble ----
  // With a text, he is told by it and the reason, also when he has left the clubs meanwhile.
  void HandleError(const std::string& apiCall, const Json& responseObject,
                   std::string_view ifRefused = {});
  void DisplayError(std::string_view message, std::string_view title);

  // ---- called by name and by the engine ----
  void OnServerResponded();
  void OnServerImportResponded();
  void OnPause(bool paused) override;
  void OnUpdate() override;

  static void TakeSeasonEnd(const Json& answer);  // from any answer that tells it

 protected:
  void InitKestrelSingleton() override;

 private:
  void ShowJoining();
  void SendInitialRequest();
  std::string ReasonOf(const std::string& apiCall, const Json& responseObject);
  Routine InitialLeaguesDataRequest_stepline(Json response);
  void FullUpdate();
  void RefreshSoon();
  void OnSceneLoaded(SceneType scene);

  bool _InitialResponseSuccess = false;
  bool onInitialRequest = false;  // sent, and no good answer yet
  int guildIdToJoin = -1;
  Ref<LeaguesServerController> serverController;
  Ref<LeaguesDataController> dataController;
  Ref<LeaguesChatController> chatController;
  Ref<LeaguesNotifyController> notifyController;
  double nextRefresh = 5, nextSlowRefresh = 5;  // by Time::now()
};

}  // namespace KVQ::Social::Leagues
