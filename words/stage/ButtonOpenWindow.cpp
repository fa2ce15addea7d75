/*
 * A button that on a click first does what MyButton does and then has the meta game show the
 * window set in its field, which the description marks as required.
 */
#include "words/stage/ButtonOpenWindow.h"

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

static const auto described = Describe<ButtonOpenWindow, MyButton>("ButtonOpenWindow")
                                  .Required("window", &ButtonOpenWindow::window);

void ButtonOpenWindow::OnButtonClick() {
  MyButton::OnButtonClick();
  App::getBehavior()->metaGameBehavior->ShowWindow(window, true);
}
