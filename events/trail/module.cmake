uses(events/board features/daily)
