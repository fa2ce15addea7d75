/*
 * Fills a rival's record either from JSON, through the fields described here, or with made-up
 * values on the device, and notes in two flags which rivals were made up.
 */
#include "features/raids/RivalProfile.h"

#include "engine/data/Random.h"
#include "features/raids/RaidAvatars.h"

DESCRIBE(RivalProfile) {
  Field("id", &RivalProfile::serverId).Mark("prefs", "serverId");
  Field("avatar", &RivalProfile::avatarId).Mark("prefs", "avatarId");
  Field("fbid", &RivalProfile::facebookId).Mark("prefs", "facebookId");
  FIELDS(name, level, shields);
}

bool RivalProfile::Decode(const Json& json, TemplateModel source) {
  const std::string made = ToLower(json["auto_created"].Text());
  // Only these two words, in upper or lower case, set the flag; other text leaves it as it was.
  if (made == "true" || made == "false") autoCreated = made == "true";
  return EncodableModel::Decode(json, source);
}

void RivalProfile::MakeUp(int id) {
  isDummyAccount = true;
  serverId = id;
  avatarId = Random().Below(RaidAvatars::kCount);
  name = Format("Player{0}", Random().FromTo(1000, 9999));
}
