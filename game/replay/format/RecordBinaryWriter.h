#pragma once

#include "engine/data/ByteWriter.h"
#include "engine/math/Shapes.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// Writes match recordings.
class RecordBinaryWriter : public ByteWriter
{
public:
    using ByteWriter::ByteWriter;
    using ByteWriter::Write;

    /// Its length in two bytes, then UTF-8. Throws for more than 65535 bytes.
    void Write(std::string_view text);
    void Write(const char* text) { Write(std::string_view(text)); }
    void Write(Vector3 vector);
    /// A byte for each channel, red first.
    void Write(Color color);
    /// Exact to 1/1024, from -32 up to 32; what lies outside wraps around.
    void WriteAsTwoBytes(float value);
    void WriteNullable(const std::optional<int32_t>& value);

    /// Their number, then the elements: numbers, or whatever has `Serialize`.
    template <class T>
    void Write(const std::vector<T>& list)
    {
        Write(static_cast<int32_t>(list.size()));
        for (const T& element : list) {
            if constexpr (std::is_arithmetic_v<T>) {
                Write(element);
            } else {
                element.Serialize(*this);
            }
        }
    }
};

} // namespace Orvanne::Kestrune
