#pragma once
// FOR_EACH(ROW, a, b, c) is ROW(a) ROW(b) ROW(c), for up to 340 names. It is what lets lists of
// names be written once (ENUM_NAMES, REQUIRED): a macro can turn a name into a text, C++ cannot.
//
// A macro cannot call itself, but one that asks for itself anew is expanded once more at each
// further reading. FOR_EACH_4 reads its text again often enough.

#define FOR_EACH(ROW, ...) FOR_EACH_4(FOR_EACH_ROW(ROW, __VA_ARGS__))
#define FOR_EACH_ROW(ROW, name, ...) \
  ROW(name) __VA_OPT__(FOR_EACH_AGAIN FOR_EACH_CALL(ROW, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_ROW
#define FOR_EACH_CALL ()
#define FOR_EACH_4(...) FOR_EACH_3(FOR_EACH_3(FOR_EACH_3(FOR_EACH_3(__VA_ARGS__))))
#define FOR_EACH_3(...) FOR_EACH_2(FOR_EACH_2(FOR_EACH_2(FOR_EACH_2(__VA_ARGS__))))
#define FOR_EACH_2(...) FOR_EACH_1(FOR_EACH_1(FOR_EACH_1(FOR_EACH_1(__VA_ARGS__))))
#define FOR_EACH_1(...) FOR_EACH_0(FOR_EACH_0(FOR_EACH_0(FOR_EACH_0(__VA_ARGS__))))
#define FOR_EACH_0(...) __VA_ARGS__
