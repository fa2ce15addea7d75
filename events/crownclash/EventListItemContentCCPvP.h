#pragma once
// The crown clash in the list of events: both faces, and the tug of war between them.

#include "events/frame/list/EventListItemContent.h"

class SocialPhoto;

class EventListItemContentCCPvP : public EventListItemContentProgressbar {
 public:
  Ref<Label> rightCrownText;
  Ref<Image> playerAvatarImage, aiAvatarImage;
  Ref<SocialPhoto> facebookImage;

  void SetupSlider(std::string_view sliderText, float sliderValue) override;
};
