/*
 * Appends timed, coloured lines to one text, cutting old characters from the front, until an error
 * freezes it.
 */
#include "app/support/KVQDebug.h"

#include "engine/data/Text.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cstdio>

static std::string& logs = PerWorld();
static bool& frozen = PerWorld(false);

static void KeepLast(size_t characters) {
  // In UTF-8 the bytes 10xxxxxx continue a character, so skipping them counts characters, not
  // bytes.
  const auto beginsOne = [](char byte) { return (byte & 0xc0) != 0x80; };
  size_t at = 0;
  for (size_t count = std::ranges::count_if(logs, beginsOne); count > characters; --count)
    NextCodePoint(logs, at);
  logs.erase(0, at);
}

void KVQDebug::Log(std::string_view logMessage, std::string_view colorHash, bool isError) {
  if (frozen) return;
  // Set after the check, so the error itself is still written.
  frozen = isError;
  char seconds[32];
  // Pads to seven places: 12.5 becomes "0012.50".
  std::snprintf(seconds, sizeof seconds, "%07.2f", Time::now());
  logs += Format("{0}s: <color={1}>{2}</color>\n", seconds, colorHash, logMessage);
  KeepLast(maxLength);
}

const std::string& KVQDebug::GetLogs() {
  return logs;
}

bool KVQDebug::errorOccurred() {
  return frozen;
}
