uses(debug/panel minigames/frame)
