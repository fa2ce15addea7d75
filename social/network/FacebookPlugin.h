#pragma once
// The one place that talks to the social network: it logs the player in, learns his name, picture
// and friends, hands links on, and shares. Every outcome is posted as "OnFacebookPluginUpdate",
// with "success" and the number of the "request".

#include "engine/scene/Callback.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class FacebookPlugin {
 public:
  static constexpr std::string_view OnFacebookPluginUpdate = "OnFacebookPluginUpdate";
  enum class FBTasks { TASK_NONE, TASK_LOGIN, TASK_INVITE, TASK_LIKE, PUBLISH };
  enum class FBRequest { LOGIN, USER_INFO, GET_FRIENDS, LIKES, PUBLISH };

  static void init(std::string_view receiver, std::string_view gameName);  // once
  static bool PluginInitialized();   // Nothing calls this yet.
  static void requestAppUserId() {}  // the device reports it by itself
  static std::string AppPageID();    // Nothing calls this yet.

  // ---- the player ----
  static bool IsLoggedIn();
  // Nothing calls this yet. Else the one of his stored picture; empty: none.
  static std::string userFbid();
  // Of friends who play too; none until the network has told them.
  static const std::optional<std::vector<std::string>>& userFriendsIds();

  // ---- what the player may do; only logging in can be performed ----
  static bool TaskAvailable(FBTasks task);
  static bool TaskComplete(FBTasks task);
  static void MakeTaskAvailable(FBTasks task);
  static void MakeTaskComplete(FBTasks task);
  static void PerformTask(FBTasks task);
  static void PerformFirstAvailableTask();

  // ---- the access token, which is never logged or shown ----
  static const std::string& UserAccessToken();  // Nothing calls this yet.
  static void SetUserAccessToken(std::string_view token);
  // Nothing calls this yet. The game server does not have it yet.
  static bool AccessTokenRefreshed();
  static void SetAccessTokenRefreshed(bool refreshed);  // Nothing calls this yet.
  static void SendAccessToken();

  // ---- sharing; `onResult` hears whether it was posted ----
  // Nothing calls these yet. An empty url: that of the game. Nothing at all before init.
  static void ShareDialog(std::string_view url, Callback<void(bool)> onResult,
                          std::string_view message = {});
  static void FeedDialog(std::string_view toId, std::string_view link,
                         Callback<void(bool)> onResult);
  static void PostScreenshot(std::string_view png);
  static void AppInvite();

  // ---- the network's answers ----
  static void OnFriends(const std::string& error, const std::string& text);
  static void OnBasicInfo(const std::string& error, const std::string& text);

 private:
  static void InitComplete();
  static void LoginComplete();
  static void OnLoginActions();
  static void GetUserFriends();
  static void RetrieveBasicInfo();
  static void NotifyRequestCompleted(FBRequest request, bool success);
};
