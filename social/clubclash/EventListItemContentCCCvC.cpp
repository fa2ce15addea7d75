/*
 * Fills one row of the event list: the base class draws the bar, then both badges, both crown
 * counts and the leader's crown come from the running clash and the player's club. With no clash
 * the row keeps only what the base class drew. With no club the badges fall back to the clash's
 * own images, and counts and crowns are hidden.
 */
#include "social/clubclash/EventListItemContentCCCvC.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubclash/ClubClashEvent.h"
#include "social/clubs/LeaguesManager.h"
#include "social/identity/AvatarConfig.h"

using KVQ::Social::Leagues::LeaguesManager;
DESCRIBE(EventListItemContentCCCvC, EventListItemContentProgressbar) {
  REQUIRED(rightCrownText, playerClubImage, aiAvatarImage, playerCrown, aiCrown);
}

void EventListItemContentCCCvC::SetupSlider(std::string_view sliderText, float sliderValue) {
  EventListItemContentProgressbar::SetupSlider(sliderText, sliderValue);
  ClubClashEvent* const clash = ClubClashEvent::Instance;
  if (!clash) return;
  clash->DrawFallbackImages();
  const auto club =
      LeaguesManager::IsAvailableAndInGuild() ? LeaguesManager::DAO()->MyGuild() : nullptr;
  // Empty without a club, so theirs stays 0 and the badge below takes its fallback.
  const Json opponent = club ? clash->opponentData : Json();
  int theirs = 0;
  if (opponent.IsObject() && !FromText(opponent["crowns"].Text(), theirs))
    Log::Warning("unable to parse opposing club crowns");

  const AvatarConfig& playerAvatarHandler = LeaguesManager::guildAvatarHandler();
  playerClubImage->SetSprite(playerAvatarHandler.GetAvatarSpriteByID(
      club ? club->AvatarId : clash->fallbackMyClubImageIndex));
  aiAvatarImage->SetSprite(
      playerAvatarHandler.GetAvatarSpriteByID(opponent["avatar"].Int(clash->fallbackOtherClub)));
  text->SetText(clash->CountText(clash->clubCrowns()));
  rightCrownText->SetText(clash->CountText(theirs));
  text->object()->SetActive(club != nullptr);
  rightCrownText->object()->SetActive(club != nullptr);
  // A tie goes to the player: at 12 against 12 his side wears the crown.
  playerCrown->SetActive(club && clash->clubCrowns() >= theirs);
  aiCrown->SetActive(club && clash->clubCrowns() < theirs);
}
