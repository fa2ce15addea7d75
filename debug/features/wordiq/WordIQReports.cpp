// Reports for the HUD about how the Word IQ comes about.

#include "debug/panel/DebugText.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerGameplay.h"

// Makes a plain function without parameters out of a manager's member function, as the table below
// needs. The member is a template argument, so each report gets its own function. The instance is
// looked up at each call.
template <class Manager, auto report>
static std::string Of() {
  return Manager::Instance() ? (Manager::Instance()->*report)() : "uninitialized.";
}

static const DebugText texts[] = {
    {"GetIQGameplayInfo", Of<WordIQManagerGameplay, &WordIQManagerGameplay::DebugGameplayLogic>},
    {"GetIQMathsInfo", Of<WordIQManager, &WordIQManager::DebugLogic>},
    {"GetIQPopulatedWordHistory",
     Of<WordIQManager, &WordIQManager::Debug_PopulatedHistoryFromLevel>},
    {"GetIQActualWordHistory", Of<WordIQManager, &WordIQManager::Debug_ActualWordHistory>}};
