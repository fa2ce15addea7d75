uses(events/board features/forestmap)
