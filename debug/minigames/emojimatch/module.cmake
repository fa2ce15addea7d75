uses(debug/panel minigames/emojimatch)
