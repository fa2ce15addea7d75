#pragma once
// What an app store and the services around it want to know of a game, for each kind of device.
// Only the Android one is read while the game runs, through ApplicationConfig. These are the values
// of a new configuration: placeholders, and no real key.

#include <string>
#include <vector>

struct ProductConfig {
  std::string appName;
  std::string packageName;
  std::string gameCode;
  std::string freeOrHd = "free|hd";
  std::vector<std::string> icons = {"icons/196.png", "icons/144.png", "icons/96.png",
                                    "icons/72.png",  "icons/48.png",  "icons/36.png"};
  std::vector<std::string> splashScreens = {"splash/android.png"};
  std::vector<std::string> allowedOrientations = {"LANDSCAPE_RIGHT", "LANDSCAPE_LEFT"};
  std::string marketUrl = "Marke URL of this app";
  std::string supportEmail;

  std::string helpshiftApiKey;
  std::string helpshiftDomainName = "Domain Name for Helpshift";
  std::string helpshiftAppId;
  std::string adjustAppToken;
  std::string singularAppToken = std::string(32, '0');
  std::string googlePlayKey;

  std::string applovinSdkKey;
  std::string bannerAdUnitId, rewardedVideAdUnitId, interstitialAdUnitId;
  std::string safeDKAppId, safeDKAppKey, adMobAppID;

 protected:
  static constexpr const char* kSupportSite = "https://word-games.example/pages/help";
};

struct AndroidConfig : ProductConfig {
  static constexpr const char* GCM_SENDER_ID = "000000000000";
  std::string fcmSenderId = "000000000000";
  std::string loadingDialogTitle = "Loading";
  std::string loadingDialogMessage;
  std::string loadingDialogCurrency = "coins";
  std::string supportUrl = kSupportSite;
  std::string supportText = "Support text stuff";
  std::string androidPlatform = "google|kindle";
  std::string leaderboardId = "leaderboard";
  std::string displayName;
  std::vector<std::string> pushNotificationsIcons = {"icons/push-24.png", "icons/push-32.png"};
};

// Nothing uses this yet.
struct IosConfig : ProductConfig {
  std::string KEYCHAIN_ACCESS_GROUP = "games.shared";
  std::string adjustUniversalLinkUrl = "Universal link of this app";
  std::string supportUrl = kSupportSite;
  bool firebaseAnalyticsEnabled = false;
};

// Nothing uses this yet.
struct MacConfig : ProductConfig {
  std::string appleId = "iTunes Connect Apple ID";
};

// Nothing uses this yet.
struct WindowsConfig : ProductConfig {
  std::string supportUrl = "Support url for help";
};

// Nothing uses this yet.
struct WebGLConfig : ProductConfig {
  std::string bundleVersion = "1.0";
  std::string supportUrl = kSupportSite;
};
