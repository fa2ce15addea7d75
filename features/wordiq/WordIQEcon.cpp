/*
 * Ties knob names to the fields of the one shared WordIQEcon, so a knob that is read writes
 * straight into the terms the score is counted with. The milestones have a reader of their own.
 */
#include "features/wordiq/WordIQEcon.h"

bool FromKnob(const Json& knob, WordIQEcon::Milestones& milestones) {
  std::vector<float> read;
  if (!FromKnob(knob, read)) return false;
  std::erase_if(read, [](float milestone) { return milestone <= -1; });
  // A knob of 0, 120, -1 leaves the ranks 0 and 120.
  if (!read.empty()) milestones.assign(read.begin(), read.end());
  return true;
}

static const FeatureKnobs wordIQKnobs([]() -> KnobTable {
  WordIQEcon& econ = WordIQEcon::Get();
  return {
      {"wiq.b_iq", econ.WIQ_BaseIQ},
      {"wiq.nw.bp", econ.WIQ_BaseNewWordPoint},
      {"wiq.nw.lp", econ.WIQ_LetterPoint},
      {"wiq.nw.mult", econ.WIQ_NEWWORDMultiplier},
      {"wiq.lc.min_bcp", econ.WIQ_BaseClearPoints_min},
      {"wiq.lc.max_bcp", econ.WIQ_BaseClearPoints_max},
      {"wiq.lc.h_c", econ.WIQ_HighestComplexity},
      {"wiq.lc.max_acp", econ.WIQ_MaxAdditionalClearPoints},
      {"wiq.m_t", econ.WIQ_Milestones},
      {"h_s.iq", econ.iqButtonDisplayLevel},
  };
});
