uses(words features/forestmap)
