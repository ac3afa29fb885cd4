#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "engine/runtime/Task.h"
#include "engine/ui/text/Markup.h"

#include <set>
#include <unordered_map>

namespace Orvanne::Kestrune {

/// One row of a developer panel, as it stands at this moment.
struct PanelRow
{
    /// Numbers are those of the list's documents.
    enum class Kinds
    {
        Group,
        Switch,
        Field,
        Slider,
        Choice,
        Option,
        Button,
        Entry,
        Value,
        Line,
        Time
    };

    Kinds Kind;
    /// Its panel, its group and its name.
    std::string Key;
    std::string Name;
    std::string Value;
    /// The switch is on, the group or choice is open, the option is chosen, the field takes a number, the line warns.
    bool IsOn = false;
    // Of a slider.
    float Number = 0.0f;
    float Min = 0.0f;
    float Max = 1.0f;

    bool operator==(const PanelRow&) const = default;
};

/// What a developer panel has at this moment. It is listed anew several times a second, and once for each touch: the
/// row that was touched then says so, and has changed its value already. So a panel reads like what is seen, and holds
/// on to nothing:
///
///     rows.Group("Ball");
///     rows.Switch("Always with spin", BallPhysicsDiagnostics::IsSpinForced());
///     if (rows.Button("A new one")) { … }
///
/// What lies behind a function is given with it. It may be a command that takes its time: nothing else can be touched
/// until it is done, and what goes wrong is told.
///
///     rows.Number("Coins", wallet.GoldCoins, Commands::DebugSetCoins);
class PanelRows
{
public:
    /// Rows below it belong to it: a touch folds them away.
    void Group(std::string_view name);

    // True when the developer has just changed the value.

    bool Switch(std::string_view name, bool& value);
    template <class T>
    requires std::is_arithmetic_v<T>
    bool Number(std::string_view name, T& value) { return Field(name, value, true); }
    bool Text(std::string_view name, std::string& value) { return Field(name, value, false); }
    bool Slider(std::string_view name, float& value, float min, float max);
    /// Milliseconds since 1970, written as date and time in UTC.
    bool Time(std::string_view name, int64_t& value);
    /// `chosen`: -1 for none.
    bool Choice(std::string_view name, int& chosen, const std::vector<std::string>& options);
    template <class E>
    requires std::is_enum_v<E>
    bool Choice(std::string_view name, E& value);
    /// An entry of a table.
    template <class Table, class NameOf>
    bool Choice(std::string_view name, int& chosen, const Table& table, const NameOf& nameOf)
    {
        std::vector<std::string> names;
        for (const auto& entry : table) {
            names.push_back(nameOf(*entry));
        }
        return Choice(name, chosen, names);
    }

    // True when it was just touched.

    bool Button(std::string_view name) { return Touchable(PanelRow::Kinds::Button, name, {}); }
    /// One of a list: with a second line, and something behind it.
    bool Entry(std::string_view name, std::string_view details = {})
    {
        return Touchable(PanelRow::Kinds::Entry, name, details);
    }

    // Only to be read.

    template <class T>
    void Value(std::string_view name, const T& value)
    {
        Show({PanelRow::Kinds::Value, {}, std::string(name), Format("{0}", value)});
    }
    /// Of any length.
    void Lines(std::string_view text, bool isWarning = false);
    /// Its letters.
    void Lines(const Markup& text);

    // The same for values behind a function.

    template <class Set>
    void Switch(std::string_view name, bool value, const Set& set)
    {
        Switch(name, value) ? Do(name, [&] { return set(value); }) : void();
    }
    template <class T, class Set>
    void Number(std::string_view name, T value, const Set& set)
    {
        Number(name, value) ? Do(name, [&] { return set(value); }) : void();
    }
    /// It is told many times on its way: nothing for the server.
    template <class Set>
    requires std::is_void_v<std::invoke_result_t<const Set&, float>>
    void Slider(std::string_view name, float value, float min, float max, const Set& set)
    {
        Slider(name, value, min, max) ? Do(name, [&] { return set(value); }) : void();
    }
    template <class Set>
    void Time(std::string_view name, int64_t value, const Set& set)
    {
        Time(name, value) ? Do(name, [&] { return set(value); }) : void();
    }
    template <class E, class Set>
    requires std::is_enum_v<E>
    void Choice(std::string_view name, E value, const Set& set)
    {
        Choice(name, value) ? Do(name, [&] { return set(value); }) : void();
    }
    template <class Action>
    void Button(std::string_view name, const Action& action)
    {
        Button(name) ? Do(name, action) : void();
    }
    template <class Action>
    void Do(std::string_view name, const Action& action)
    {
        if constexpr (std::is_void_v<decltype(action())>) {
            action();
        } else {
            _work = Work{std::string(name), EndOf(action())};
        }
    }

    // For who shows them.

    /// How the developer looks at them.
    struct View
    {
        /// Keys of groups that are folded, and of choices that are open.
        std::set<std::string> Turned;
        /// Only rows with all of these words in their panel, group or name.
        std::string Search;
    };
    struct Touch
    {
        std::string Key;
        /// What the row shall be.
        Json Value;
    };
    struct Work
    {
        std::string Name;
        Task<> Running;
    };

    explicit PanelRows(View view, std::optional<Touch> touch = {}) : _view(std::move(view)), _touch(std::move(touch)) {}

    /// The rows of that one follow.
    void Begin(std::string_view panel);
    const std::vector<PanelRow>& All() const { return _rows; }
    /// What the touch has set off, when that isn't done already.
    const std::optional<Work>& Started() const { return _work; }

private:
    static Task<> EndOf(Task<> task) { return task; }
    template <class T>
    static Task<> EndOf(Task<T> task)
    {
        co_await task;
    }
    template <class T>
    bool Field(std::string_view name, T& value, bool isNumber)
    {
        std::string key = KeyOf(name);
        const Json* wanted = WantedOf(key);
        if (wanted) {
            T written = FromJson<T>(*wanted);
            if constexpr (std::is_floating_point_v<T>) {
                if (!std::isfinite(written)) {
                    throw JsonError("no number: " + ToText(*wanted));
                }
            }
            value = written;
        }
        Show({PanelRow::Kinds::Field, std::move(key), std::string(name), Format("{0}", value), isNumber});
        return wanted;
    }
    bool Touchable(PanelRow::Kinds kind, std::string_view name, std::string_view details);
    std::string KeyOf(std::string_view name);
    /// None unless it was touched.
    const Json* WantedOf(const std::string& key) const;
    bool IsFound(std::string_view name) const;
    /// False when nobody sees it now.
    bool Show(PanelRow row);

    View _view;
    std::optional<Touch> _touch;
    std::string _panel;
    std::string _group;
    bool _isGroupShown = false;
    /// Rows of the same name are told apart by their number.
    std::unordered_map<std::string, int> _keys;
    std::vector<PanelRow> _rows;
    std::optional<Work> _work;
};

template <class E>
requires std::is_enum_v<E>
bool PanelRows::Choice(std::string_view name, E& value)
{
    std::vector<std::string> names;
    int chosen = -1;
    for (const auto& [member, memberName] : EnumMembers<E>()) {
        chosen = member == value ? static_cast<int>(names.size()) : chosen;
        names.emplace_back(memberName);
    }
    bool isChanged = Choice(name, chosen, names);
    value = isChanged ? EnumMembers<E>()[static_cast<size_t>(chosen)].first : value;
    return isChanged;
}

} // namespace Orvanne::Kestrune
