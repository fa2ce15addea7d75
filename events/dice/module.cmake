uses(events/board features/gifts)
