uses(events/board)
