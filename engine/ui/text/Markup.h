#pragma once

#include "engine/data/Format.h"

#include <string>
#include <string_view>

namespace Orvanne {

/// A text with styles, pictures and links in it, as labels show them:
///
///     Markup("<b>{0}</b> costs 120 <sprite name=coin>")
///
/// Only code and authored texts are markup. What a player wrote is shown letter by letter, whatever it holds: a label
/// takes it as a plain string, and `Markup::Format` takes it as a value.
class Markup
{
public:
    Markup() = default;
    explicit Markup(std::string source) : _source(std::move(source)) {}
    /// Shows exactly these letters.
    static Markup Plain(std::string_view text);

    /// Values are shown letter by letter, but markup among them counts.
    template <class... Values>
    static Markup Format(std::string_view pattern, const Values&... values)
    {
        return Markup(Orvanne::Format(pattern, ValueOf(values)...));
    }

    const std::string& Source() const { return _source; }
    bool operator==(const Markup&) const = default;

private:
    template <class T>
    static auto ValueOf(const T& value)
    {
        if constexpr (std::is_same_v<T, Markup>) {
            return value._source;
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            return Plain(value)._source;
        } else if constexpr (requires { value.ToString(); }) {
            return Plain(value.ToString())._source;
        } else {
            return value;
        }
    }

    std::string _source;
};

} // namespace Orvanne
