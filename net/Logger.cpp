#include "net/Logger.h"

#include "engine/scene/World.h"

static const ResetWith resetLogger([] {
  for (bool* on : {&Logger::Leagues, &Logger::GameEvents, &Logger::Machines, &Logger::Profile,
                   &Logger::Store, &Logger::EncodableModel})
    *on = false;
  Logger::Enabled = true;
});
