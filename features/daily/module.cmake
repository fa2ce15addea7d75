uses(words events/frame features/awards features/gifts)
