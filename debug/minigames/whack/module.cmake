uses(debug/panel minigames/whack)
