uses(words events/frame features/daily features/forestmap social/clubscreens)
