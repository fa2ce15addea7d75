uses(economy device events/frame)
