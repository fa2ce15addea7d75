uses(events/board features/alphabet)
