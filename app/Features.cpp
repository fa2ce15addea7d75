/*
 * Keeps the features that Feature objects register and answers for the running game by name. The
 * level function is asked anew each time, so an answer may change during play and should not be
 * stored.
 */
#include "app/Features.h"

#include "app/behavior/MetaGameBehavior.h"

static Lasting<Plugs<Features::Entry>> RegisteredFeatures("feature");

Feature::Feature(Games games, std::string_view name, int (*level)(),
                 const Features::ForNewPlayers& told, std::source_location from) {
  RegisteredFeatures().Add({games, told.order, std::string(name), from}, {level, told});
}

std::optional<int> Features::Entry::OpensAt() const {
  const int opensAt = level();
  // Without this step a level of -1, which means never, would count as reached by every player in
  // IsOpen.
  return opensAt < 0 ? std::nullopt : std::optional(opensAt);
}

bool Features::Entry::IsOpen() const {
  const std::optional<int> opensAt = OpensAt();
  // With a level of 5, a player at 5 is in and one at 4 is not.
  return opensAt && MetaGame().PlayerLevel() >= *opensAt;
}

bool Features::Has(std::string_view name) {
  return RegisteredFeatures().Find(name);
}

std::optional<int> Features::OpensAt(std::string_view name) {
  const Entry* const feature = RegisteredFeatures().Find(name);
  return feature ? feature->OpensAt() : std::nullopt;
}

bool Features::IsOpen(std::string_view name) {
  const Entry* const feature = RegisteredFeatures().Find(name);
  // A name that is not found counts as closed, so callers need not ask Has first.
  return feature && feature->IsOpen();
}

std::vector<Features::Entry> Features::All() {
  return RegisteredFeatures().All();
}
