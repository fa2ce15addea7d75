#pragma once
// The social network: logging in, what it knows of the player and his friends, its dialogs, and the
// links that were followed there. Used by FacebookPlugin. On a desktop the player is the invented
// one of AccountSheet, and his friends are people of the local server. Every answer comes once, in
// a later frame.

#include "engine/data/Json.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>
#include <vector>

class SocialNetwork {
 public:
  struct GraphResult {
    std::string error;  // empty: none
    std::string rawText;
  };
  struct ImageForm {
    std::string field, fileName, bytes;
  };
  struct AppLink {
    std::string url, targetUrl;  // both empty: none
  };
  struct DialogResult {
    bool cancelled = false;
    std::string error;
    Json result;  // may say "posted"
  };

  static void Init(Action done);
  static bool IsInitialized();
  static void SetDataProcessingOptions(const std::vector<std::string>& options);  // of its ads

  static void LogInWithReadPermissions(const std::vector<std::string>& permissions, Action done);
  static bool IsLoggedIn();
  static std::string UserId();
  static std::string AccessToken();  // a new one each run; never log it

  static void Get(std::string_view path, Callback<void(const GraphResult&)> then);
  static void Post(std::string_view path, const ImageForm& form,
                   Callback<void(const GraphResult&)> then);
  static std::string GraphUrl(std::string_view path);

  static void FetchDeferredAppLinkData(Callback<void(const AppLink&)> then);
  static void GetAppLink(Callback<void(const AppLink&)> then);

  static void ShareLink(std::string_view url, std::string_view title,
                        Callback<void(const DialogResult&)> then);
  static void FeedShare(std::string_view toId, std::string_view link,
                        Callback<void(const DialogResult&)> then);

  // ---- as if the player had done it in the network's own app ----
  static void SetLoggedIn(bool loggedIn);
  static void SetAppLink(std::string_view url);  // for the next start
};
