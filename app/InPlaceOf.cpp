#include "app/InPlaceOf.h"

struct Subclass {
  const std::type_info* shared;
  Substitutes::Make make;
};

static Plugs<Subclass>& Subclasses() {
  static auto& subclasses = *new Plugs<Subclass>("subclass in place of");
  return subclasses;
}

AnyInPlaceOf::AnyInPlaceOf(Games games, const std::type_info& shared, Substitutes::Make own,
                           std::source_location from) {
  Subclasses().Add({games, 0, shared.name(), from}, {&shared, own});
}

void AnyInPlaceOf::Apply() {
  Substitutes::Clear();
  Subclasses().ForEach([](const Subclass& own) { Substitutes::Set(*own.shared, own.make); });
}
