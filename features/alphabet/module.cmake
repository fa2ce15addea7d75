uses(words events/board events/bundles)
