#pragma once

#include "engine/data/ByteReader.h"
#include "engine/math/Shapes.h"

#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Reads what a `RecordBinaryWriter` wrote. Recordings come from the network: data that ends too soon, or announces more
/// than there is, throws `ByteError`.
class RecordBinaryReader : public ByteReader
{
public:
    using ByteReader::ByteReader;

    std::string ReadString();
    Vector3 ReadVector3();
    Color ReadColor();
    float ReadTwoBytesFloat() { return static_cast<float>(Read<int16_t>()) / 1024.0f; }
    std::optional<int32_t> ReadNullableInt32();

    /// Numbers, or whatever has `Deserialize`.
    template <class T>
    std::vector<T> ReadList()
    {
        std::vector<T> list;
        if constexpr (std::is_arithmetic_v<T>) {
            list.resize(ReadCount(sizeof(T)));
            for (T& element : list) {
                element = Read<T>();
            }
        } else {
            for (size_t count = ReadCount(); count > 0; --count) {
                list.emplace_back().Deserialize(*this);
            }
        }
        return list;
    }
};

} // namespace Orvanne::Kestrune
