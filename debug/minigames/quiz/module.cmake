uses(debug/panel minigames/quiz)
