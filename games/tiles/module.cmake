uses(words events/frame)
computes()
