uses(words)
