#pragma once
// Where an event keeps when the player last went on with it: under a settings key of its own, or in
// a member of its record, which it saves with the record's next change. The base of all handlers
// writes and reads it.

#include <string_view>

class ProgressStamp {
 public:
  ProgressStamp() = default;  // nowhere
  ProgressStamp(std::string_view key) : key_(key) {}
  ProgressStamp(int& member) : member_(&member) {}

  int seconds() const;  // by the server's clock; 0: never
  void SetSeconds(int seconds) const;

 private:
  std::string_view key_;
  int* member_ = nullptr;
};
