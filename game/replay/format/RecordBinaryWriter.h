#pragma once

#include "engine/data/ByteWriter.h"
#include "engine/math/Shapes.h"

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// Writes match recordings, and frames for agents.
///
/// A record says in one place how it is stored, for both ways:
///
///     static void Layout(auto& it, auto& bytes) { bytes(it.Position, it.IsBallOutOfBounds); }
class RecordBinaryWriter : public ByteWriter
{
public:
    using ByteWriter::ByteWriter;
    using ByteWriter::Write;

    /// Its length in two bytes, then UTF-8. Throws for more than 65535 bytes.
    void Write(std::string_view text);
    void Write(const char* text) { Write(std::string_view(text)); }
    void Write(const std::string& text) { Write(std::string_view(text)); }
    void Write(Vector3 vector);
    /// A byte for each channel, red first.
    void Write(Color color);
    /// Exact to 1/1024, from -32 up to 32; what lies outside wraps around.
    void WriteAsTwoBytes(float value);
    void WriteNullable(const std::optional<int32_t>& value) { Write(value); }

    /// By its `Layout`, or its `Serialize`.
    template <class T>
    requires requires(const T& record, RecordBinaryWriter& bytes)
    {
        T::Layout(record, bytes);
    } || requires(const T& record, RecordBinaryWriter& bytes) { record.Serialize(bytes); }
    void Write(const T& record)
    {
        if constexpr (requires { T::Layout(record, *this); }) {
            T::Layout(record, *this);
        } else {
            record.Serialize(*this);
        }
    }

    /// Their number, then the elements.
    template <class T>
    void Write(const std::vector<T>& list)
    {
        Write(static_cast<int32_t>(list.size()));
        for (const T& element : list) {
            Write(element);
        }
    }

    /// Whether it is there, then what it is.
    template <class T>
    void Write(const std::optional<T>& value)
    {
        Write(value.has_value());
        if (value) {
            Write(*value);
        }
    }

    // For `Layout`.

    void operator()(const auto&... fields) { (Write(fields), ...); }
    void TwoBytes(const std::same_as<float> auto&... fields) { (WriteAsTwoBytes(fields), ...); }
    void TwoBytes(const Vector3& vector) { TwoBytes(vector.x, vector.y, vector.z); }
    /// A list whose elements are stored in another way than by their `Layout`.
    template <class T>
    void List(const std::vector<T>& list, auto layout)
    {
        Write(static_cast<int32_t>(list.size()));
        for (const T& element : list) {
            layout(element, *this);
        }
    }
};

} // namespace Orvanne::Kestrune
