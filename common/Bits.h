#pragma once
// Single bits of a stored number, as features use them to remember which of up to 32 things are
// done. Bit 32 is bit 0 again.

constexpr int SetBit(int value, int bit) {
  return static_cast<int>(static_cast<unsigned>(value) | 1u << (bit & 31));
}
constexpr int UnsetBit(int value, int bit) {
  return static_cast<int>(static_cast<unsigned>(value) & ~(1u << (bit & 31)));
}
constexpr int SetUnsetBit(int value, int bit, bool isOn) {
  return isOn ? SetBit(value, bit) : UnsetBit(value, bit);
}
constexpr bool IsBitSet(int value, int bit) {
  return (static_cast<unsigned>(value) >> (bit & 31) & 1u) != 0;
}
