#pragma once
// Why a level is lost.

namespace Pawlexa {

enum class LoseCondition { None, PetEscaped, NoMoreWords, VoluntaryFail };

}  // namespace Pawlexa
