uses(economy device events/frame features/cardpick)
