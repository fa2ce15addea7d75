uses(device)
