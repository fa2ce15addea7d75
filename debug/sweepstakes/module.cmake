uses(net)
