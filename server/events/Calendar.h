#pragma once
// Which live events begin when, for ever. Nobody writes it down: it follows from what each type of
// event says of itself in its "events.json" (see events/README.md). A run that has begun is kept as
// it was then (see LiveEvents.cpp), whatever becomes of the settings.
//
// The types are dealt to three or four lanes of about the same length. In a lane they follow one
// another without a gap, from midnight to midnight (UTC), and then begin again. Events of the
// weekend have a lane to themselves, and take a Friday each; those of weekdays fill the days before
// it. An event that always runs has a lane, too.

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

struct EventRun {
  int id = 0;
  int timestamp = 0;  // tells games one run of a type from the next
  std::string type, name;
  DateTime start, end, expire;
  int unlockLevel = 0;
  Json data;

  // As the settings of its type have it. For a type without any: three days, and no data.
  static EventRun Of(const std::string& type, const Json& settings, DateTime start);
};

class Calendar {
 public:
  // `types`: the settings by type; `families`: the games by family.
  Calendar(const Json& types, const Json& families, const std::string& game);

  std::vector<EventRun> At(DateTime now) const;  // begun and not expired

 private:
  struct Turn {
    std::string type;
    int firstDay = 0;  // within its lane
  };
  struct Lane {
    std::vector<Turn> turns;
    int days = 0;
    bool closed = false;  // to further types
  };
  void Deal(const std::vector<std::string>& types);
  void Spread(Lane& lane) const;
  EventRun RunOf(const Lane& lane, const Turn& turn, int64_t round) const;

  Json types_;
  std::vector<Lane> lanes_;
};
