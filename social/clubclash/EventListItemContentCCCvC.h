#pragma once
// The club clash in the list of events: both badges, the tug of war, and a crown on who leads.

#include "events/frame/list/EventListItemContent.h"

class EventListItemContentCCCvC : public EventListItemContentProgressbar {
 public:
  Ref<Label> rightCrownText;
  Ref<Image> playerClubImage, aiAvatarImage;
  Ref<SceneObject> playerCrown, aiCrown;

  void SetupSlider(std::string_view sliderText, float sliderValue) override;
};
