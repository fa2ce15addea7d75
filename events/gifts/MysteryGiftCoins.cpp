/*
 * Describes a window type that behaves just as WGMysteryGiftPopup does.
 */
#include "events/gifts/MysteryGiftCoins.h"

#include "engine/scene/Type.h"

DESCRIBE(MysteryGiftCoins, WGMysteryGiftPopup) {}
