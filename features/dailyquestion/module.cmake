uses(economy device events/frame features/gifts)
