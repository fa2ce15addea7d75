#pragma once
// The two records of the raid server: somebody's forest, which may also be made up on the device,
// and one line of the player's news.

#include "features/forestmap/Map.h"
#include "features/raids/RaidNews.h"
#include "features/raids/RivalProfile.h"
#include "games/forest/Groveline.h"

#include <memory>

namespace Groveline {

struct NewsArticle : RaidNewsArticle {
  std::string message;  // the server's sentence; only its words tell what happened
};

// The store, the manager and the screens share each rival.
using Rival = std::shared_ptr<struct UserForestProfile>;
using Rivals = std::vector<Rival>;

struct UserForestProfile : RivalProfile {
  int acorns = 0;
  int raidsSent = 0, raidsReceived = 0, attacksSent = 0, attacksReceived = 0;
  Map map;
  bool isOffline = false;
  std::vector<NewsArticle> news;

  bool HasTreeToChop() const { return map.CurrentForestGrowth(false) > 0; }

  bool Decode(const Json& json, TemplateModel source = TemplateModel::Server) override;
  void Merge(const EncodableModel& other) override;
  Json EncodeStored() const;  // for Decode
  static Rival From(const Json& json);
  static Rivals ListFrom(const Json& list);
  // The two shares, from 0 to 1, say how much of its forest may be grown.
  static Rival CreateDummyProfile(int baseLevel, bool flexibleBaseLevel, float minTreesNormalized,
                                  float maxTreesNormalized);
};

}  // namespace Groveline
