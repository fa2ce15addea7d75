/*
 * Fills the clash's row in the event list with the crowns and avatars of both sides, taken from
 * the running event.
 */
#include "events/crownclash/EventListItemContentCCPvP.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/crownclash/PvpCrownClashEvent.h"
#include "social/contests/SocialPhoto.h"
#include "social/identity/AvatarConfig.h"

DESCRIBE(EventListItemContentCCPvP, EventListItemContentProgressbar) {
  REQUIRED(rightCrownText, playerAvatarImage, aiAvatarImage, facebookImage);
}

void EventListItemContentCCPvP::SetupSlider(std::string_view sliderText, float sliderValue) {
  // The base goes first, so that the player's crown count, set below, has the last word on the
  // text.
  EventListItemContentProgressbar::SetupSlider(sliderText, sliderValue);
  PvpCrownClashEvent* const clash = PvpCrownClashEvent::Instance;
  // Without an event the row keeps what the base has shown.
  if (!clash) return;
  text->SetText(clash->CrownText(clash->membershipCrowns()));
  rightCrownText->SetText(clash->CrownText(clash->getOpponentCrowns()));
  const AvatarConfig& playerAvatarHandler = AvatarConfig::OfPlayers();
  playerAvatarImage->SetSprite(playerAvatarHandler.GetAvatarSpriteByID(clash->playerSprite()));
  aiAvatarImage->SetSprite(playerAvatarHandler.GetAvatarSpriteByID(clash->opponentPlayerSprite()));
  facebookImage->ShowMine();
}
