// A script has ears as well.

#include "engine/data/Text.h"
#include "engine/play/Driver.h"
#include "engine/sound/Sounds.h"

static const DriverCommand heard("heard", "", "the sounds played since the last time asked",
                                 [](Driver&, const std::string&) {
                                   // Comes as one text with blanks between the sounds, not as JSON
                                   // lines; with nothing to tell, just "ok".
                                   return DriverAnswer::Ok(Join(Sounds::TakeHeard(), " "));
                                 });
