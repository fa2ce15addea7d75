#pragma once
// The coins in the mystery gift of Lexomire, which come when its offer is closed.

#include "events/gifts/WGMysteryGiftPopup.h"

class MysteryGiftCoins : public WGMysteryGiftPopup {};
