uses(words events/frame features/gifts)
