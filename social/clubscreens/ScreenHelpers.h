#pragma once
// The few verbs that all club screens use.

#include "common/Extensions.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"
#include "social/clubs/LeaguesDataController.h"
#include "social/clubs/LeaguesServerController.h"

#include <initializer_list>
#include <string>
#include <string_view>

namespace KVQ::Social::Leagues {

LeaguesDataController* Clubs();  // none only while the game starts or quits

// The observer's functions of these names are called.
void Observe(Component* observer, std::initializer_list<LeaguesNotifyType> kinds);

std::string Abbreviated(const Decimal& amount, bool coloured = false);  // "12.3K"

// For what the player has asked and the server has not done, unless an error window tells it: a
// silent server brings none.
void TellOfFailure();
std::string OrderWaits();  // for what the server still owes an answer to

}  // namespace KVQ::Social::Leagues
