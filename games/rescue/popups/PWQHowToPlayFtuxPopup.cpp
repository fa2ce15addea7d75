// The pages on how to play, under the name that a tutorial would open them by.

#include "engine/scene/Type.h"
#include "ui/menus/WGHowToPlayPopup.h"

class PWQHowToPlayFtuxPopup : public WGHowToPlayPopup {};

DESCRIBE(PWQHowToPlayFtuxPopup, WGHowToPlayPopup) {}
