uses(debug/pages games/trivia)
