#pragma once
// The rows with which a tester moves an event of points along its ladder, for the event pages of
// the forest game and the restaurant game.

#include <string>
#include <string_view>

class DebugRows;
class PointEventHandler;

struct LadderRows {
  std::string_view heading;
  // How the members begin: those of the steps of the level, of the two skips, and of all others.
  std::string_view levelSteps, skips, others;
  PointEventHandler* (*running)();
};

void ListLadderRows(DebugRows& rows, const LadderRows& ladder);
void ListMadnessRows(DebugRows& rows);  // of Attack Madness and Raid Madness

std::string StepName(int step);   // how the member of a step ends: "Up10", "Down1"
std::string StepLabel(int step);  // "+10", "-1"
