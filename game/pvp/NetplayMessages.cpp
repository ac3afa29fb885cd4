#include "game/pvp/NetplayMessages.h"

#include "engine/data/Utf8.h"

#include <bit>
#include <cmath>

namespace Orvanne::Kestrune {

void NetplayWriter::WriteNumber(uint64_t value, size_t bytes)
{
    while (bytes-- > 0) {
        Written.push_back(static_cast<uint8_t>(value >> (8 * bytes)));
    }
}

void NetplayWriter::Write(float value)
{
    WriteNumber(std::bit_cast<uint32_t>(value), 4);
}

void NetplayWriter::Write(const std::string& text)
{
    std::u16string units;
    for (char32_t character : DecodeUtf8(text).characters) {
        if (character < 0x10000) {
            units.push_back(static_cast<char16_t>(character));
        } else {
            units.push_back(static_cast<char16_t>(0xD7C0 + (character >> 10)));
            units.push_back(static_cast<char16_t>(0xDC00 + (character & 0x3FF)));
        }
    }
    Write(static_cast<int32_t>(2 * units.size()));
    for (char16_t unit : units) {
        Written.push_back(static_cast<uint8_t>(unit));
        Written.push_back(static_cast<uint8_t>(unit >> 8));
    }
}

uint64_t NetplayReader::ReadNumber(size_t bytes)
{
    uint64_t value = 0;
    for (uint8_t byte : _bytes.ReadBytes(bytes)) {
        value = value << 8 | byte;
    }
    return value;
}

void NetplayReader::Read(float& value)
{
    value = std::bit_cast<float>(static_cast<uint32_t>(ReadNumber(4)));
    if (!std::isfinite(value)) {
        throw ByteError("A message has something that is no number");
    }
}

void NetplayReader::Read(std::string& text)
{
    auto length = static_cast<uint32_t>(ReadNumber(4));
    if (length % 2 != 0) {
        throw ByteError("A text ends in the middle of a letter");
    }
    ByteView bytes = _bytes.ReadBytes(length);
    std::u32string characters;
    for (size_t i = 0; i < bytes.size(); i += 2) {
        auto unit = static_cast<char32_t>(bytes[i] | bytes[i + 1] << 8);
        bool isSecondHalf = unit >= 0xDC00 && unit < 0xE000;
        if (isSecondHalf && !characters.empty() && characters.back() >= 0xD800 && characters.back() < 0xDC00) {
            characters.back() = ((characters.back() - 0xD7C0) << 10) + (unit - 0xDC00);
        } else {
            characters.push_back(unit);
        }
    }
    for (char32_t& character : characters) {
        character = character >= 0xD800 && character < 0xE000 ? U'\uFFFD' : character;
    }
    text = EncodeUtf8(characters);
}

void NetplayReader::ExpectEnd() const
{
    if (_bytes.Remaining() != 0) {
        throw ByteError("A message is longer than it should be");
    }
}

} // namespace Orvanne::Kestrune
