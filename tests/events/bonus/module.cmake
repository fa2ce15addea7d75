uses(events/streaks)
