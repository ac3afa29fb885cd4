/*
 * Answers a question about somebody with a number that follows from the hashed texts alone. The
 * constructor hashes who it is, and each call goes on from there, so the order of questions does
 * not matter.
 */
#include "server/world/Fate.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

uint64_t Mix(uint64_t mixed, std::string_view text)
{
    for (char c : text) {
        mixed = (mixed ^ static_cast<uint8_t>(c)) * 0x100000001B3;
    }
    return mixed;
}

uint64_t Mix(uint64_t mixed, int number)
{
    char digits[12];
    return Mix(mixed, {digits, std::to_chars(digits, digits + sizeof digits, number).ptr});
}

constexpr uint64_t Start = 0xCBF29CE484222325;

} // namespace

Fate::Fate(std::string_view who) : _who(Mix(Mix(Start, who), " ")) {}

Fate::Fate(int who) : _who(Mix(Mix(Start, who), " ")) {}

double Fate::operator()(std::string_view question, int nth) const
{
    uint64_t mixed = Mix(Mix(Mix(_who, question), " "), nth);
    for (int round = 0; round < 2; ++round) {
        mixed = (mixed ^ mixed >> 32) * 0xD6E8FEB86659FD93;
    }
    // The upper 53 bits fit a double exactly, so the answer never reaches 1.
    return static_cast<double>((mixed ^ mixed >> 32) >> 11) / static_cast<double>(int64_t{1} << 53);
}

} // namespace Orvanne::Kestrune
