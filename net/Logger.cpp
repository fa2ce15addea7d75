#include "net/Logger.h"

#include "engine/data/Log.h"
#include "engine/scene/World.h"

static bool enabled = true;

static const ResetWith resetLogger([] {
  for (bool* on : {&Logger::Leagues, &Logger::GameEvents, &Logger::Machines, &Logger::Profile,
                   &Logger::Store, &Logger::EncodableModel})
    *on = false;
  enabled = true;
});

void Logger::Setup(bool on) {
  enabled = on;
}

void Logger::Log(std::string_view message) {
  if (enabled) ::Log::Info(message);
}

void Logger::Warn(std::string_view message) {
  if (enabled) ::Log::Warning(message);
}
