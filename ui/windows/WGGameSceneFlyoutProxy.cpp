/*
 * Describes the proxy as a Popup, with no fields of its own.
 */
#include "ui/windows/WGGameSceneFlyoutProxy.h"

#include "engine/scene/Type.h"

DESCRIBE(WGGameSceneFlyoutProxy, Popup) {}
