#pragma once
// So many pets of one type. The shelter keeps its contents as a list of these.

namespace Pawlexa {

enum class SnugpawType : int;

struct PetData {
  SnugpawType type{};
  int amount = 0;

  bool operator==(const PetData&) const = default;
};

}  // namespace Pawlexa
