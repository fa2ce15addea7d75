#pragma once
// When a mini-game stands still. Every game asks here before its clock runs or a touch counts.

namespace KVQ::Minigames {

// The pause menu or a window is up, or the player is on his way out.
bool IsHeld();

}  // namespace KVQ::Minigames
