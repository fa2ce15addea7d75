#pragma once
// What stands in an event's row between its name and its button, 560 x 90. Most events have the
// bar. One with more to say derives, and has a template of that name on the shelf "Events":
//
//   <use template="events/frame/rowBar">
//     <EventListItemContentPiggyBank slider="Bar" text="Bar/Label"/>
//   </use>
//
// Its kind names that, as `.row = EventRow<EventListItemContentPiggyBank>`
// (events/frame/LiveEvent.h).

#include "common/resources/MoldkitsFromFolder.h"

class RewardView;
class WGEventHandler;

class EventListItemContent : public Component {
 public:
  virtual void Setup(WGEventHandler&) {}
};

using EventRowMaker = EventListItemContent*(MoldkitsFromFolder& loader);
template <class Content>
EventListItemContent* EventRow(MoldkitsFromFolder& loader) {
  return loader.LoadStrictlyTypeNamedMoldkit<Content>();
}

class EventListItemContentProgressbar : public EventListItemContent {
 public:
  Ref<Slider> slider;  // a row of words alone has none
  Ref<Label> text;

  void Setup(WGEventHandler& handler) override;  // with its GetRowBar
  virtual void SetupSlider(std::string_view sliderText, float sliderValue);
};

// A bar with the next reward at its end, for events of points.
class EventListItemContentReward : public EventListItemContentProgressbar {
 public:
  Ref<RewardView> reward;

  void Setup(WGEventHandler& handler) override;
};
