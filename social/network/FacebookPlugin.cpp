/*
 * Runs the player's connection to the social network on top of SocialNetwork, with its state in
 * one Connection that the static methods share. init starts the library, and InitComplete then
 * either takes up an existing session or offers TASK_LOGIN. Both that session and a fresh login
 * pass through OnLoginActions, which stores id and token and asks for friends and basic info.
 * Those answers come later and are announced through NotificationCenter. A changed token is marked
 * as unsent and stays so until SendAccessToken takes it.
 */
#include "social/network/FacebookPlugin.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/support/D.h"
#include "device/plugins/NativeCallbacks.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "platform/NativePlugin.h"
#include "platform/accounts/SocialNetwork.h"
#include "social/links/DeeplinkComponent.h"
#include "ui/menus/settings/SettingsHooks.h"

#include <set>

using enum FacebookPlugin::FBTasks;

static constexpr std::string_view kBasicInfo = "/me?fields=first_name,last_name,picture";

namespace {
// A task is in at most one of the two sets, since MakeTaskAvailable and MakeTaskComplete move it
// between them. appFriendsIdsArray without a value means that no valid answer has come yet, while
// an empty list means that the network named no friends. accessTokenRefreshed marks a token that
// still has to go to the game server.
struct Connection {
  bool initialized = false, accessTokenRefreshed = false;
  std::string _userFbid, _userAccessToken;
  std::optional<std::vector<std::string>> appFriendsIdsArray;
  std::vector<std::string> loginReadPermissions;
  std::set<FacebookPlugin::FBTasks> AvailableTasks, CompletedTasks;
};
}  // namespace
static Connection& state = PerWorld();

// False until InitComplete has found that there is no session, and false again once a login has
// succeeded.
static const Answer canLogIn(kAllGames, SettingsHooks::Get().canLogIn,
                             [] { return FacebookPlugin::TaskAvailable(TASK_LOGIN); });
static const Answer loggedIn(kAllGames, SettingsHooks::Get().loggedIn, &FacebookPlugin::IsLoggedIn);
static const Step logIn(kAllGames, SettingsHooks::Get().logIn, 0,
                        [] { FacebookPlugin::PerformTask(TASK_LOGIN); });
static const Step tokenDue(kAllGames, NativeCallbacks::AccessTokenDue(), 0,
                           &FacebookPlugin::SendAccessToken);

// Needs a player: the pointer to his properties is followed unchecked.
static PlayerProperties& Properties() {
  return *App::Player()->properties;
}

// The request travels as its position in FBRequest, so LOGIN is 0 and GET_FRIENDS is 2. Observers
// cast the number back to the enum.
void FacebookPlugin::NotifyRequestCompleted(FBRequest request, bool success) {
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, OnFacebookPluginUpdate,
      Json().Set("success", success).Set("request", static_cast<int>(request)));
}

// ---- the start ----

void FacebookPlugin::init(std::string_view, std::string_view) {
  // Where the device has no native plugin, initialized stays false, and ShareDialog and
  // PostScreenshot then return without doing anything.
  if (state.initialized || !NativePlugin::instance("FacebookPlugin")) return;
  // Filled before the library starts, because a login passes this list on. Empty parts are
  // dropped, so "a,,b" gives two permissions.
  state.loginReadPermissions =
      Split(App::Configuration()->appConfig->facebook_permissions, ",", EmptyParts::Drop);
  SocialNetwork::Init(&FacebookPlugin::InitComplete);
  // Says that the start was made, not that it is finished; InitComplete reports the end of it.
  state.initialized = true;
}

bool FacebookPlugin::PluginInitialized() {
  return state.initialized;
}

std::string FacebookPlugin::AppPageID() {
  return App::Configuration()->appConfig->facebook_page_id;
}

// Serves both link requests of InitComplete. An answer with neither address means that there was
// no link. If both are set, targetUrl wins, and without a DeeplinkComponent the link is just
// logged.
static void GetAppLink(const SocialNetwork::AppLink& link) {
  if (link.url.empty() && link.targetUrl.empty()) return;
  Log::Info("Facebook - I got the FB deeplink url:", link.url, " targetUrl:", link.targetUrl);
  if (DeeplinkComponent* const links = DeeplinkComponent::Instance())
    links->CheckForDeeplinkUrl(link.targetUrl.empty() ? link.url : link.targetUrl,
                               DeeplinkSource::Facebook);
}

void FacebookPlugin::InitComplete() {
  if (!SocialNetwork::IsInitialized()) return Log::Error("Failed to Initialize the Facebook SDK");
  SocialNetwork::FetchDeferredAppLinkData(&GetAppLink);
  SocialNetwork::GetAppLink(&GetAppLink);
  // A session left from an earlier run skips LoginComplete, so no LOGIN update is posted and the
  // token is not sent from here. A changed one waits for the next call of SendAccessToken.
  IsLoggedIn() ? OnLoginActions() : MakeTaskAvailable(TASK_LOGIN);
  App::Tracker()->track(Concat("FB", Events::APP_LAUNCHED));
}

// ---- tasks ----

bool FacebookPlugin::TaskAvailable(FBTasks task) {
  return state.AvailableTasks.contains(task);
}

bool FacebookPlugin::TaskComplete(FBTasks task) {
  return state.CompletedTasks.contains(task);
}

// Also takes back an earlier completion, so that the task can be done again.
void FacebookPlugin::MakeTaskAvailable(FBTasks task) {
  state.CompletedTasks.erase(task);
  state.AvailableTasks.insert(task);
}

void FacebookPlugin::MakeTaskComplete(FBTasks task) {
  state.AvailableTasks.erase(task);
  state.CompletedTasks.insert(task);
}

// Tasks other than TASK_LOGIN are ignored without an update, so a caller must not wait for an
// answer to them.
void FacebookPlugin::PerformTask(FBTasks task) {
  if (task == TASK_LOGIN)
    SocialNetwork::LogInWithReadPermissions(state.loginReadPermissions,
                                            &FacebookPlugin::LoginComplete);
}

void FacebookPlugin::PerformFirstAvailableTask() {
  // The set is ordered by the enum, so "first" means the lowest value and not the task that was
  // added first.
  if (!state.AvailableTasks.empty()) PerformTask(*state.AvailableTasks.begin());
}

// ---- the player ----

bool FacebookPlugin::IsLoggedIn() {
  return SocialNetwork::IsLoggedIn();
}

std::string FacebookPlugin::userFbid() {
  // The stored id stands in until a login of this run has set the current one.
  return state._userFbid.empty() ? Properties().offline_fb_id : state._userFbid;
}

const std::optional<std::vector<std::string>>& FacebookPlugin::userFriendsIds() {
  return state.appFriendsIdsArray;
}

// Runs after failed logins too. Then nothing is stored, TASK_LOGIN stays available, and the update
// carries success false.
void FacebookPlugin::LoginComplete() {
  if (IsLoggedIn()) {
    OnLoginActions();
    // Has to follow OnLoginActions, which stores the token and raises the flag that
    // SendAccessToken looks at.
    SendAccessToken();
  }
  NotifyRequestCompleted(FBRequest::LOGIN, IsLoggedIn());
}

void FacebookPlugin::OnLoginActions() {
  // The id must be set before RetrieveBasicInfo, which gives up on an empty one.
  Properties().online_fb_id = state._userFbid = SocialNetwork::UserId();
  SetUserAccessToken(SocialNetwork::AccessToken());
  MakeTaskComplete(TASK_LOGIN);
  GetUserFriends();
  RetrieveBasicInfo();
  Properties().Save(true);
  App::Tracker()->track(Events::FB_LOGIN);
}

void FacebookPlugin::GetUserFriends() {
  SocialNetwork::Get("/me/friends", [](const SocialNetwork::GraphResult& result) {
    OnFriends(result.error, result.rawText);
  });
}

// Posts one GET_FRIENDS update whatever the answer. A text that cannot be parsed becomes an empty
// Json, whose "data" is no array, and so counts as a failure.
void FacebookPlugin::OnFriends(const std::string& error, const std::string& text) {
  if (!error.empty()) D::LogClientError("FbSDK GetUserFriends response.Error: " + error);
  const Json friends = Json::Parse(text).value_or(Json())["data"];
  const bool success = error.empty() && friends.IsArray();
  if (success) {
    // emplace starts a new list, so a repeated answer replaces the friends and does not add to
    // them. After a failure the former list stays.
    state.appFriendsIdsArray.emplace();
    for (const Json& one : friends) state.appFriendsIdsArray->push_back(one["id"].Text());
  }
  NotifyRequestCompleted(FBRequest::GET_FRIENDS, success);
}

void FacebookPlugin::RetrieveBasicInfo() {
  if (state._userFbid.empty()) return;
  SocialNetwork::Get(kBasicInfo, [](const SocialNetwork::GraphResult& result) {
    OnBasicInfo(result.error, result.rawText);
  });
}

// Fails on an error or on an answer that is no object, and then leaves the properties untouched.
void FacebookPlugin::OnBasicInfo(const std::string& error, const std::string& text) {
  if (!error.empty()) Log::Error("FBSDK ", kBasicInfo, " error: ", error);
  const Json me = Json::Parse(text).value_or(Json());
  if (!error.empty() || !me.IsObject()) return NotifyRequestCompleted(FBRequest::USER_INFO, false);

  const std::string last = me["last_name"].Text();
  // "Ann" and "Bell" become "Ann B."; without a last name, Trim removes the space that is left
  // after "Ann".
  const std::string name =
      Trim(Concat(me["first_name"].Text(), " ", last.empty() ? "" : LetterAt(last, 0) + "."));
  // It gives way to any that he has chosen himself.
  if (!name.empty()) Properties().TakeName(name, DateTime::FromUnixSeconds(0));
  const Json& picture = me["picture"]["data"];
  // A silhouette is the network's placeholder, so the id is stored for offline use just when there
  // is a real picture. An id stored earlier is not cleared.
  if (picture.IsObject() && !picture["is_silhouette"].Bool() && !state._userFbid.empty())
    Properties().offline_fb_id = state._userFbid;
  Properties().Save(true);
  NotifyRequestCompleted(FBRequest::USER_INFO, true);
}

// ---- the access token ----

const std::string& FacebookPlugin::UserAccessToken() {
  return state._userAccessToken;
}

void FacebookPlugin::SetUserAccessToken(std::string_view token) {
  // The same token as the stored one is not marked as new, which keeps it from being sent to the
  // server again at each start.
  if (token == Properties().fb_access_token) return;
  Properties().fb_access_token = state._userAccessToken = token;
  Properties().Save(true);
  state.accessTokenRefreshed = true;
}

bool FacebookPlugin::AccessTokenRefreshed() {
  return state.accessTokenRefreshed;
}

void FacebookPlugin::SetAccessTokenRefreshed(bool refreshed) {
  state.accessTokenRefreshed = refreshed;
}

void FacebookPlugin::SendAccessToken() {
  // The flag is lowered before the request goes out, so a second call in the meantime does not
  // send the token twice.
  if (!std::exchange(state.accessTokenRefreshed, false)) return;
  const Json body =
      Json().Set("user_id", App::Player()->id).Set("access_token", Properties().fb_access_token);
  const auto answered = [](const Json& answer) {
    // A refusal raises the flag again, and the next call tries once more. An answer without
    // "success" counts as accepted.
    if (!answer["success"].Bool(true)) state.accessTokenRefreshed = true;
  };
  App::ApiRequester()->DoPost("/facebook/credentials", body, answered);
}

// ---- sharing ----

static bool Posted(const SocialNetwork::DialogResult& dialog) {
  if (!dialog.error.empty()) Log::Error("FB FeedDialog error ", dialog.error);
  // True takes all three: not cancelled, no error, and "posted" set in the result.
  return !dialog.cancelled && dialog.error.empty() && dialog.result["posted"].Bool();
}

void FacebookPlugin::ShareDialog(std::string_view url, Callback<void(bool)> onResult,
                                 std::string_view message) {
  // onResult is not called in this case, so a caller cannot count on an answer.
  if (!state.initialized) return;
  SocialNetwork::ShareLink(
      url.empty() ? App::Configuration()->gameConfig->facebookRecommenderUrl : url, message,
      [onResult](const SocialNetwork::DialogResult& dialog) { onResult(Posted(dialog)); });
}

void FacebookPlugin::FeedDialog(std::string_view toId, std::string_view link,
                                Callback<void(bool)> onResult) {
  SocialNetwork::FeedShare(toId, link, [onResult](const SocialNetwork::DialogResult& dialog) {
    if (dialog.cancelled) Log::Info("FB FeedDialog error ", dialog.error);
    onResult(Posted(dialog));
  });
}

void FacebookPlugin::PostScreenshot(std::string_view png) {
  if (!state.initialized) return;
  // The image is copied into a string, so the request does not depend on the caller's buffer. The
  // outcome goes to the log alone; no update is posted.
  SocialNetwork::Post("me/photos", {"image", "Screenshot.png", std::string(png)},
                      [](const SocialNetwork::GraphResult& result) {
                        Log::Info(result.rawText);
                        if (!result.error.empty())
                          Log::Error("FacebookPlugin.PostScreenshot error response: ",
                                     result.error);
                      });
}

void FacebookPlugin::AppInvite() {
  Log::Error("FacebookPlugin: AppInvite is deprecated on current plugin");
}
