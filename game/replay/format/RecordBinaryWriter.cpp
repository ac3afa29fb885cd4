/*
 * Turns texts, vectors, colours and floats into the bytes that `RecordBinaryReader` takes apart
 * again.
 */
#include "game/replay/format/RecordBinaryWriter.h"

#include <cmath>
#include <stdexcept>

namespace Orvanne::Kestrune {

void RecordBinaryWriter::Write(std::string_view text)
{
    // Checked before the length is written, so a refused text leaves no bytes behind.
    if (text.size() > 0xffff) {
        throw std::length_error("A text is too long for a recording");
    }
    Write(static_cast<uint16_t>(text.size()));
    WriteBytes(BytesOf(text));
}

void RecordBinaryWriter::Write(Vector3 vector)
{
    Write(vector.x);
    Write(vector.y);
    Write(vector.z);
}

void RecordBinaryWriter::Write(Color color)
{
    for (float channel : {color.r, color.g, color.b, color.a}) {
        // The fraction is cut off, not rounded: 0.5 gives 127.5 and is stored as 127.
        Write(static_cast<uint8_t>(static_cast<int32_t>(channel * 255.0f)));
    }
}

void RecordBinaryWriter::WriteAsTwoBytes(float value)
{
    // NaN fails the comparison below as well and becomes 0.
    float scaled = value * 1024.0f;
    // What doesn't fit in 32 bits leaves nothing in the lowest 16.
    int32_t whole = std::fabs(scaled) < 2147483648.0f ? static_cast<int32_t>(scaled) : 0;
    // Keeps the lowest 16 bits: 40 gives 40960, stored as -24576, which reads back as -24.
    Write(static_cast<int16_t>(whole));
}

} // namespace Orvanne::Kestrune
