/*
 * Decodes the compound values of a recording on top of the fixed-size `Read`, taking the bytes in
 * the order in which the writer lays them down.
 */
#include "game/replay/format/RecordBinaryReader.h"

#include "engine/data/Utf8.h"

#include <algorithm>

namespace Orvanne::Kestrune {

std::string RecordBinaryReader::ReadString()
{
    std::string text(TextOf(ReadBytes(Read<uint16_t>())));
    // Plain ASCII is returned as it stands; a byte from 0x80 up sends the text through decoding
    // and encoding, which replaces what is malformed.
    bool isPlain = std::all_of(text.begin(), text.end(), [](char byte) { return static_cast<uint8_t>(byte) < 0x80; });
    return isPlain ? text : EncodeUtf8(DecodeUtf8(text).characters);
}

Vector3 RecordBinaryReader::ReadVector3()
{
    float x = Read<float>();
    float y = Read<float>();
    return {x, y, Read<float>()};
}

Color RecordBinaryReader::ReadColor()
{
    ByteView channels = ReadBytes(4);
    return {channels[0] / 255.0f, channels[1] / 255.0f, channels[2] / 255.0f, channels[3] / 255.0f};
}

std::optional<int32_t> RecordBinaryReader::ReadNullableInt32()
{
    return Read<bool>() ? std::optional(Read<int32_t>()) : std::nullopt;
}

} // namespace Orvanne::Kestrune
