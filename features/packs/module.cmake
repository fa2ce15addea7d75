uses(words events/bonus)
