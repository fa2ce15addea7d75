uses(features/awards)
