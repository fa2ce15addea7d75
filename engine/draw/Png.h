#pragma once
// A picture as the bytes of a PNG file, for sending it somewhere.

#include <string>

class Picture;

// Eight bits a colour, without alpha. Empty for an empty picture.
std::string EncodeOpaquePng(const Picture& picture);
