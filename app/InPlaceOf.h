#pragma once
// A game puts its own subclass in the place of a shared manager, window or any other component:
//
//   static const InPlaceOf<WordStreak, GVQWordStreak> streak(Games{GameId::Groveline});
//
// In these games the subclass is made wherever the shared class would be, in code or by a template,
// and whoever asks for the shared class finds it. Fields that only the subclass has need a template
// of the game's own, under the name of the shared one.

#include "app/Plugs.h"
#include "engine/scene/Substitutes.h"

#include <type_traits>

class AnyInPlaceOf {
 public:
  static void Apply();  // those of the running game; the app does it when it learns its game

 protected:
  AnyInPlaceOf(Games games, const std::type_info& shared, Substitutes::Make own,
               std::source_location from);
};

template <class Shared, class Own>
struct InPlaceOf : AnyInPlaceOf {
  static_assert(std::is_base_of_v<Shared, Own>);
  explicit InPlaceOf(Games games, std::source_location from = std::source_location::current())
      : AnyInPlaceOf(
            games, typeid(Shared), []() -> Component* { return new Own; }, from) {}
};
