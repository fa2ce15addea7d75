#include "app/econ/FeatureEcon.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/support/KnobsModel.h"

static std::vector<const FeatureKnobs*>& Registered() {
  static auto& registered = *new std::vector<const FeatureKnobs*>;
  return registered;
}

FeatureKnobs::FeatureKnobs(std::string_view group, KnobTable (*table)())
    : group_(group), table_(table) {
  Registered().push_back(this);
}

void FeatureKnobs::Follow() const {
  const Json group =
      group_ == "word_gameplay" ? App::getGameEcon()->GetGameplayKnobs() : KnobsModel::Get(group_);
  if (!group.empty()) FollowKnobs(group, table_());
}

void FeatureKnobs::FollowAll() {
  for (const FeatureKnobs* knobs : Registered()) Guard::Run(nullptr, [&] { knobs->Follow(); });
}
