#pragma once
// What all screens that sell packs say.

#include "engine/scene/Callback.h"

#include <string_view>

class SceneObject;
class WGMessagePopup;

// Fills a message that has only an OK, after which `then` runs. No popup is fine.
void SetupStoreMessage(WGMessagePopup* popup, std::string_view title, std::string_view message,
                       Action then = {});
// The button that has bought something gives way to a word of thanks, which is returned.
SceneObject* ShowThanks(SceneObject* button);
