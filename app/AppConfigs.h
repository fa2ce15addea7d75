#pragma once
// The configuration of the running game: addresses, keys, names, switches. Reached through
// App::Configuration(). The defaults stand here; a game changes them where it registers itself (see
// GameTypes.h). Nothing secret is built in: keys of outside services are empty until somebody sets
// them.

#include "app/ProductConfig.h"
#include "app/Steps.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct EconConfig;
class StoreConfig;
class UIThemes;

struct ApplicationConfig {
  std::string gameName;             // as players read it
  std::string gamePathName;         // folder of the game's resources: "game/" + this
  std::string ProductionServerURL;  // scheme and host, no path; empty: no server
  std::string ResourcesDataPath = "data";
  std::string deeplinkScheme;
  std::string domainName;
  std::string facebook_permissions = "email";
  std::string facebook_page_id;
  std::string amplitudeApiKey;
  std::string APPLOVIN_SDK_KEY;
  std::string vip_email;
  std::string BuildTime;
  std::string GitBranch;
  AndroidConfig Free_Android;

  // A value of the store's configuration by name; none when there is no such field.
  std::optional<std::string> Key(std::string_view name) const;
  std::optional<std::string> GetPropertyForPlatform(std::string_view name) const;
  std::string GetAdminURL() const;
  std::string RailsGameName() const;  // what servers call this game: "word_game"
  // Nothing calls this yet. Players who bought for 91 or more write to an address of their own.
  std::string GetSupportEmail(float amountPurchased) const;
  // Nothing calls this yet.
  const std::string& GetSupportUrl() const { return Free_Android.supportUrl; }
  const std::string& GetServerURL() const { return ProductionServerURL; }
  // Nothing calls this yet.
  const std::string& GetServerProductionURL() const { return ProductionServerURL; }
  bool HasCustomEndpoint() const { return false; }  // Nothing calls this yet.
  bool IsProduction() const { return true; }
  std::string Environment() const { return "PRODUCTION"; }
};

// Ad units for a network that is asked directly. Those in use stand in ProductConfig.
struct Admob {
  std::string androidInterstitial, iosInterstitial, androidBanner, iosBanner;
  std::string androidRewarded, iosRewarded;
};

struct GameConfig {
  Admob admob;
  std::string termsOfServiceURL;
  std::string privacyPolicyUrl;
  std::string facebookRecommenderUrl;
  std::string recommenderUrl;
  std::string twitterInviteURL;
  std::string twitterViralText;
  std::string appIndexDescription;
  bool themesEnabled = false;
};

// The token of each event that the attribution service counts. Events without a token are not sent.
struct AdjustConfig {
  struct Token {
    std::string name;
    std::string token;
  };
  std::vector<Token> tokens;  // in the order in which a purchase looks for its price
};

struct SweepstakesConfig {
  std::string serverUrl;
  std::string stagingServerUrl;
  std::string apiKey;
  std::string apiSecret;
  int campaignId = 1;
};

struct MiniGame {
  std::string id;
  std::string name;  // as players read it
  std::string scene;
  std::string sprite;
  int unlockLevel = 0;
  std::string dlcPack;
  int deeplinkIndex = 0;
  bool enabled = true;

  int UnlockLevel() const;  // the knobs may name another one
};

struct MinigamesConfig {
  std::vector<MiniGame> minigames;  // as they are shown

  std::vector<std::string> MiniGamesScenes() const;  // of the enabled ones
  std::vector<std::string> MiniGamesIds() const;     // Nothing calls this yet.
  const MiniGame* GetMiniGameById(std::string_view id) const;
  const MiniGame* GetMiniGameByIndex(int index) const;
};

struct DLCConfig {
  int version = 130;
  std::vector<std::string> packing_tags;  // bundles fetched at every start
  std::vector<std::string> folders;
};

class AppConfigs {
 public:
  AppConfigs();

  std::shared_ptr<ApplicationConfig> appConfig;
  std::shared_ptr<AdjustConfig> adjustConfig;
  std::shared_ptr<GameConfig> gameConfig;
  std::shared_ptr<EconConfig> econConfig;
  std::shared_ptr<SweepstakesConfig> sweepstakesConfig;
  std::shared_ptr<MinigamesConfig> minigamesConfig;
  std::shared_ptr<DLCConfig> dlcConfig;
  // These two belong to higher floors, which make them in a step below.
  std::shared_ptr<StoreConfig> storeConfig;
  std::shared_ptr<UIThemes> Themes;

  // Run on each new set, before the game's own changes.
  static inline Lasting<Steps<AppConfigs&>> Defaults;
};
