uses(words events/frame)
