#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Orvanne {

/// Which numbers are looked at for members. Specialise it for an enumeration that reaches further; one whose members
/// lie far apart specialises `EnumMembers` instead and adds them range by range.
template <class E>
struct EnumRange
{
    static constexpr int Min = -8;
    static constexpr int Max = 127;
};

template <class E>
using EnumMember = std::pair<E, std::string_view>;

template <class E>
using EnumMemberList = std::vector<EnumMember<E>>;

namespace Detail {

/// The compiler's own words name all the values at once, which is much quicker to compile than asking for each.
template <class E, E... values>
const char* EnumeratorsText()
{
    return __PRETTY_FUNCTION__;
}

template <class E, int min, int... index>
const char* EnumeratorsFrom(std::integer_sequence<int, index...>)
{
    return EnumeratorsText<E, static_cast<E>(min + index)...>();
}

/// The names in such a text, one for each number; empty where no member has it.
std::vector<std::string_view> EnumeratorNames(std::string_view text);

} // namespace Detail

/// Adds the members with numbers from `min` to `max`, lowest first.
template <class E, int min, int max>
void AddEnumMembers(EnumMemberList<E>& members)
{
    int number = min;
    const char* text = Detail::EnumeratorsFrom<E, min>(std::make_integer_sequence<int, max - min + 1>());
    for (std::string_view name : Detail::EnumeratorNames(text)) {
        if (!name.empty()) {
            members.emplace_back(static_cast<E>(number), name);
        }
        ++number;
    }
}

/// Every member of the enumeration with its name as the code writes it, lowest first.
template <class E>
std::span<const EnumMember<E>> EnumMembers()
{
    static const EnumMemberList<E> members = [] {
        EnumMemberList<E> found;
        constexpr int min = std::is_signed_v<std::underlying_type_t<E>> ? EnumRange<E>::Min : 0;
        AddEnumMembers<E, min, EnumRange<E>::Max>(found);
        return found;
    }();
    return members;
}

/// Some member has that number: for the compiler to check.
template <auto value>
constexpr bool IsEnumMember()
{
    return std::string_view(__PRETTY_FUNCTION__).find("= (") == std::string_view::npos;
}

/// The member's name; the number where no member has it.
template <class E>
std::string EnumName(E value)
{
    for (const auto& [member, name] : EnumMembers<E>()) {
        if (member == value) {
            return std::string(name);
        }
    }
    return std::to_string(static_cast<int64_t>(value));
}

template <class E>
std::optional<E> EnumFromName(std::string_view name)
{
    for (const auto& [member, memberName] : EnumMembers<E>()) {
        if (memberName == name) {
            return member;
        }
    }
    return std::nullopt;
}

} // namespace Orvanne
