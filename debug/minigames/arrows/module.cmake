uses(debug/panel minigames/arrows)
