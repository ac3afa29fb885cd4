#pragma once

#include "engine/data/ByteReader.h"
#include "engine/math/Shapes.h"

#include <concepts>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Reads what a `RecordBinaryWriter` wrote. Recordings come from the network: data that ends too soon, or announces
/// more than there is, throws `ByteError`.
class RecordBinaryReader : public ByteReader
{
public:
    using ByteReader::ByteReader;
    using ByteReader::Read;

    /// What is no UTF-8 becomes U+FFFD.
    std::string ReadString();
    Vector3 ReadVector3();
    Color ReadColor();
    float ReadTwoBytesFloat() { return static_cast<float>(Read<int16_t>()) / 1024.0f; }
    std::optional<int32_t> ReadNullableInt32()
    {
        std::optional<int32_t> value;
        Read(value);
        return value;
    }

    /// Elements of whatever `Read` can fill. Memory grows with what is really there, not with the number that is named.
    template <class T>
    std::vector<T> ReadList()
    {
        std::vector<T> list;
        if constexpr (std::is_arithmetic_v<T>) {
            list.resize(ReadCount(sizeof(T)));
            for (T& element : list) {
                Read(element);
            }
        } else {
            for (size_t count = ReadCount(); count > 0; --count) {
                Read(list.emplace_back());
            }
        }
        return list;
    }

    template <class T>
    requires std::is_arithmetic_v<T> || std::is_enum_v<T>
    void Read(T& value) { value = Read<T>(); }
    void Read(std::string& text) { text = ReadString(); }
    void Read(Vector3& vector) { vector = ReadVector3(); }
    void Read(Color& color) { color = ReadColor(); }
    template <class T>
    void Read(std::vector<T>& list)
    {
        list = ReadList<T>();
    }
    template <class T>
    void Read(std::optional<T>& value)
    {
        value.reset();
        if (Read<bool>()) {
            Read(value.emplace());
        }
    }
    /// By its `Layout`, or its `Deserialize`.
    template <class T>
    requires requires(T& record, RecordBinaryReader& bytes)
    {
        T::Layout(record, bytes);
    } || requires(T& record, RecordBinaryReader& bytes) { record.Deserialize(bytes); }
    void Read(T& record)
    {
        if constexpr (requires { T::Layout(record, *this); }) {
            T::Layout(record, *this);
        } else {
            record.Deserialize(*this);
        }
    }

    // For `Layout`.

    void operator()(auto&... fields) { (Read(fields), ...); }
    void TwoBytes(std::same_as<float> auto&... fields) { ((fields = ReadTwoBytesFloat()), ...); }
    void TwoBytes(Vector3& vector) { TwoBytes(vector.x, vector.y, vector.z); }
    template <class T>
    void List(std::vector<T>& list, auto layout)
    {
        list.clear();
        for (size_t count = ReadCount(); count > 0; --count) {
            layout(list.emplace_back(), *this);
        }
    }
};

} // namespace Orvanne::Kestrune
