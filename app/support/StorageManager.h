#pragma once
// Takes the knobs out of each answer of the game server and keeps them; KnobsModel reads them.

#include "engine/data/Json.h"

#include <string>

class StorageManager {
 public:
  // Which form of the data this client understands; part of each request.
  Json EncodeInitialVersions() const;
  void OnDataUpdate(const Json& answer);
  // The word game's knobs of the last answer by name, for the debug panel.
  std::string getRawKnobsResponse() const;

 private:
  Json rawKnobsResponse;
};
