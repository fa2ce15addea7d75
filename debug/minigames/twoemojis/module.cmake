uses(debug/panel minigames/twoemojis)
