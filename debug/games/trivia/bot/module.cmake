uses(debug/bot games/trivia)
