/*
 * Collects subclass registrations of every game and passes those that count in the running one to
 * Substitutes.
 */
#include "app/InPlaceOf.h"

struct Subclass {
  const std::type_info* shared;
  Substitutes::Make make;
};

static Lasting<Plugs<Subclass>> Subclasses("subclass in place of");

AnyInPlaceOf::AnyInPlaceOf(Games games, const std::type_info& shared, Substitutes::Make own,
                           std::source_location from) {
  // With the shared type's name as key, only the narrowest registration for a shared class counts.
  Subclasses().Add({games, 0, shared.name(), from}, {&shared, own});
}

void AnyInPlaceOf::Apply() {
  Substitutes::Clear();
  Subclasses().ForEach([](const Subclass& own) { Substitutes::Set(*own.shared, own.make); });
}
