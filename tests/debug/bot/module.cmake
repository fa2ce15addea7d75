uses(debug/words/bot)
