uses(debug/panel minigames/riddles)
