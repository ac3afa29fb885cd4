#include "game/replay/format/RecordBinaryReader.h"

namespace Orvanne::Kestrune {

std::string RecordBinaryReader::ReadString()
{
    return std::string(TextOf(ReadBytes(Read<uint16_t>())));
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
