uses(debug/minigames/frame words)
