/*
 * On a press, does the common button work first, then has the game show the window that the
 * template must name.
 */
#include "ui/stage/ButtonOpenWindow.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

static const auto described = Describe<ButtonOpenWindow, MyButton>("ButtonOpenWindow")
                                  .Required("window", &ButtonOpenWindow::window);

void ButtonOpenWindow::OnButtonClick() {
  MyButton::OnButtonClick();
  MetaGame().ShowWindow(window, true);
}
