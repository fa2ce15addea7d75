#pragma once
// In a browser the game reaches neither network, social network nor clipboard by itself: it asks
// script functions of the page around it (see WebPage). Those that answer are told the name of an
// object, and send it the message "Receive". No build for a phone or a desktop comes this way.

#include "engine/data/Json.h"
#include "net/NetworkThreadingHandler.h"

#include <string>
#include <string_view>

struct NativeMessage;

// Waits for the page's answer to one call, and goes with it. A page that stays silent counts as a
// time-out.
class HostRequestHandler : public NetworkThreadingHandler {
 public:
  std::shared_ptr<NetworkRequest> Request;  // none: nobody wants the answer
  bool logging = false;

  void Receive(NativeMessage& answer);
  void Finish(const HttpAnswer& answer);
  void OnCreated() override;
};

class RunkitBridge {
 public:
  static constexpr std::string_view SEND = "window.RunkitBridge.Send";
  static constexpr std::string_view PURCHASE = "window.RunkitBridge.Purchase";
  static constexpr std::string_view OPENURL = "window.RunkitBridge.OpenNewTab";
  static constexpr std::string_view HIDE_LOADING = "window.RunkitBridge.HideLoadingScreen";
  static constexpr std::string_view COPY_TO_CLIPBOARD = "window.RunkitBridge.CopyToClipboard";
  static constexpr std::string_view FB_REQUEST = "window.Facebook.request";
  static constexpr std::string_view FB_FEED = "window.Facebook.fbFeed";
  static constexpr std::string_view FB_SHARE = "window.Facebook.fbShare";
  static constexpr std::string_view FB_PERMISSIONS_REQUEST = "window.Facebook.requestForPermission";
  static constexpr std::string_view EASY_BUY_MODULE_INIT = "window.Shop.OnGameLoad";

  static void Send(const std::string& url, const std::string& requestType, const Json& data,
                   HostRequestHandler& threadHandler);
  static void Receive(const std::string& data, HostRequestHandler& threadHandler);

  // Nothing calls these yet.
  static void FbRequest(const Json& data);
  static void FbFeed(const std::string& url, const std::string& to);
  static void FBShare(const std::string& url);
  static void InitEasyBuyBar(const std::string& packageData, const std::string& receiver);

  static void OpenUrl(const std::string& url, const std::string& text, const std::string& title);
  static void HideLoadingScreen();  // Nothing calls this yet.
  static void CopyToClipboard(const std::string& text);

  static std::string CreateThreadingHandler();  // its name
  static std::string generateThreadName(int length = 16);
};
