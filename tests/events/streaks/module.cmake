uses(features/daily)
