/*
 * Adds the forest screen to the program's overlays, available while its manager exists.
 */
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "tests/program/Overlays.h"

static const Overlay frenzyScreen({"forest frenzy", SceneType::ZirovoVuvovoEvent,
                                   [] { return ZirovoVuvovoManager::Instance() != nullptr; },
                                   [] { ZirovoVuvovoManager::Instance()->ShowForestScene(); }});
