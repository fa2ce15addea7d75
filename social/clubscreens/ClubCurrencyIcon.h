#pragma once
// Beside the picture of a coin: makes it a gem in games whose clubs pay or charge those.

#include "app/Rewards.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class ClubCurrencyIcon : public Component {
 public:
  enum class Purpose { Rewards, Contribution, Multiplier };
  Purpose purpose = Purpose::Rewards;

  void OnCreated() override;
};

}  // namespace KVQ::Social::Leagues

ENUM_NAMES(KVQ::Social::Leagues::ClubCurrencyIcon::Purpose, Rewards, Contribution, Multiplier)
