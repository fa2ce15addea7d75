#include "common/controls/InputEventsHandler.h"

#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

static const auto described = Describe<InputEventsHandler, Component>("InputEventsHandler")
                                  .Field("HandleDragAction", &InputEventsHandler::HandleDragAction);

void InputEventsHandler::OnDrag(const Pointer& pointer) {
  HandleDragAction(pointer.moved.x / Screen::visible().w);
}
