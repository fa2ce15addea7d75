/*
 * Reports each move of a drag as it comes, not the sum: 50 to the side on a screen 400 wide give
 * 0.125.
 */
#include "common/controls/InputEventsHandler.h"

#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

DESCRIBE(InputEventsHandler, Component) {
  FIELDS(HandleDragAction);
}

void InputEventsHandler::OnDrag(const Pointer& pointer) {
  HandleDragAction(pointer.moved.x / Screen::visible().w);
}
