#pragma once
// Whether the player could tap a control now: it answers, and nothing lies over all of it. For what
// comes late, and should happen only to who still looks at what he has tapped.

class Control;

bool IsInReach(const Control& control);
