#pragma once
// The service where players find answers and write to us. Used by HelpshiftPlugin. A desktop opens
// the local server's pages instead, with what the desk would know of the player (see Outside.h).

#include "engine/data/Json.h"

#include <string_view>

class SupportDesk {
 public:
  // Among the options of Install: the scene object that is asked for fresh metadata.
  static constexpr std::string_view kReceiver = "receiver";

  static void Install(std::string_view apiKey, std::string_view domain, std::string_view appId,
                      const Json& options);
  static void UpdateMetadata(const Json& metadata);
  static void Login(std::string_view identifier, std::string_view email);
  static void RegisterDeviceToken(std::string_view token);
  static void RequestUnreadMessagesCount(bool fromServer);

  static void ShowFAQs(const Json& options);
  static void ShowConversation(const Json& options);
};
