#pragma once
// The name of a tier in its colour, wherever one is shown.

#include "engine/scene/Component.h"
#include "social/clubs/Guild.h"

#include <map>
#include <string>
#include <vector>

namespace KVQ::Social::Leagues {

class LeaguesUIGuildTierDisplay : public Component {
 public:
  static constexpr int kTop = 1, kBottom = 15;
  static const std::vector<std::string> TierTextHexColors;
  static const std::map<int, int> GuildTierToSimpleType;  // a tier's place among those colours

  // On any such pair of labels; the second is for the top tier, in the style of its template.
  static void ShowTier(int tier, Label& coloured, Label& top);

  Ref<Label> tierNameText, tierNameRuneslate;
  bool defaultToMyGuildOnEnable = false, refreshOnMyGuildUpdate = false;

  void Refresh(int guildId);  // a club that is not known changes nothing
  void UpdateTierUI(int guildTier);
  void UpdateRankUI(int, int, bool) {}  // no label shows a rank

  void OnMyGuildUpdate();
  void OnEnabled() override;
  void OnStart() override;

 private:
  GuildPtr guild;
};

}  // namespace KVQ::Social::Leagues
