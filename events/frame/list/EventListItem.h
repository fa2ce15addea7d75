#pragma once
// One event's row in the list: picture, name, what the handler has to show, time left, and the
// button that opens the event. It goes when the event is completed or over.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class EventLook;
class MoldkitsFromFolder;
class PanelryNetworkedButton;
class WGEventHandler;

class EventListItem : public Component {
 public:
  Ref<Label> titleText, timerText;
  Ref<SceneObject> clock;          // beside the time, of which a piggy that is not full has none
  Ref<Label> viewEventButtonText;  // optional
  Ref<PanelryNetworkedButton> button;
  Ref<MoldkitsFromFolder> contentLoader;
  Ref<EventLook> look;
  Ref<Image> buttonBase;
  SpriteRef rewardReadyBase;  // the button's, while a reward waits
  Ref<WGEventHandler> myHandler;

  void InitWithEventHandler(WGEventHandler& handler);
  void SetTimerText(DateTime timeEnd);

 private:
  void OpenEvent(bool connected);
  void Refresh();

  bool opened_ = false;
};
