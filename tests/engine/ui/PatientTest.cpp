/*
 * Checks that the time Patient shares out over ten simulated seconds hardly depends on the length
 * of the frames, and that one long frame does not raise the next share.
 */
#include "engine/ui/Patient.h"

#include <gtest/gtest.h>

namespace {

// Starts with a fresh Patient, so no run is influenced by the one before.
float SecondsOfTen(float frame, bool busy) {
  Patient work;
  float sum = 0;
  for (float time = 0; time < 10; time += frame)
    sum += work.Share(Patient::Time(frame), busy).count();
  return sum;
}

TEST(PatientTest, HasAsMuchTimeHoweverLongTheFrames) {
  const float busy = SecondsOfTen(1 / 60.f, true), idle = SecondsOfTen(1 / 60.f, false);
  EXPECT_LT(busy, idle / 5);
  for (const float frame : {1 / 30.f, 0.05f, 0.1f, 0.2f}) {
    // Only a lower bound: longer frames may give busy work more.
    EXPECT_GT(SecondsOfTen(frame, true), busy * 0.9f) << frame;
    EXPECT_NEAR(SecondsOfTen(frame, false), idle, idle / 10) << frame;
  }
}

TEST(PatientTest, OneLongFrameIsNoReasonForAnother) {
  Patient work;
  const auto usual = work.Share(Patient::Time(1 / 60.f), false);
  EXPECT_EQ(work.Share(Patient::Time(0.2f), false), usual);
  EXPECT_EQ(work.Share(Patient::Time(1 / 60.f), false), usual);
}

}  // namespace
