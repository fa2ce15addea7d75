#pragma once
// The two records of the raid server: somebody's forest, which may also be made up on the device,
// and one line of the player's news.

#include "engine/data/DateTime.h"
#include "features/forestmap/Map.h"
#include "games/forest/Groveline.h"

#include <memory>

namespace Groveline {

struct NewsArticle {
  struct Sender {
    std::string name;
    int avatarId = 0;
    std::string deviceId;
    int forestId = 0;
    bool IsGenerated() const;
  };
  Sender sender;
  std::string message;  // the server's sentence; only its words tell what happened
  DateTime time;

  static std::vector<NewsArticle> DecodeList(const Json& list);  // without what has no time
  static Json EncodeList(const std::vector<NewsArticle>& articles);
  static void SortNewestFirst(std::vector<NewsArticle>& articles);
};

// The store, the manager and the screens share each rival.
using Rival = std::shared_ptr<struct UserForestProfile>;
using Rivals = std::vector<Rival>;

struct UserForestProfile : EncodableModel {
  int serverId = 0;  // below 0: made up on the device
  int avatarId = 0;
  std::string name = "Player";
  std::string facebookId;
  int level = 1;  // of the forest
  int acorns = 0;
  int shields = 0;
  int raidsSent = 0, raidsReceived = 0, attacksSent = 0, attacksReceived = 0;
  Map map;
  bool isOffline = false;
  bool isDummyAccount = false;
  bool autoCreated = false;  // made up by the server
  std::vector<NewsArticle> news;

  bool IsDummyAccount() const { return isDummyAccount || autoCreated; }
  bool HasTreeToChop() const { return map.CurrentForestGrowth(false) > 0; }

  void Decode(const Json& json, TemplateModel source = TemplateModel::Server) override;
  void Merge(const EncodableModel& other) override;
  static Rival From(const Json& json);
  static Rivals ListFrom(const Json& list);
  // The two shares, from 0 to 1, say how much of its forest may be grown.
  static Rival CreateDummyProfile(int baseLevel, bool flexibleBaseLevel, float minTreesNormalized,
                                  float maxTreesNormalized);
};

}  // namespace Groveline
