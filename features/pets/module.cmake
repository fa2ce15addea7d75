uses(words events/frame features/gifts features/alphabet)
