/*
 * Builds the list of rows that a panel has right now and applies a touch while doing so. Each call
 * makes a key for its row, compares it with the touched one, takes over the wanted value if they
 * match and then adds the row. Folding and search only decide what is added, so a touch works on
 * hidden rows too.
 */
#include "game/devtools/PanelRows.h"

#include "engine/ui/text/TextSpans.h"

#include <algorithm>
#include <cctype>
#include <sstream>

namespace Orvanne::Kestrune {

namespace {

/// Of a line, in letters: as many as a phone shows.
constexpr size_t LineLength = 66;

bool Contains(std::string_view text, std::string_view word)
{
    // `std::tolower` is only defined for values of an unsigned char, so bytes above 127 mustn't
    // arrive negative.
    auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    return std::search(text.begin(), text.end(), word.begin(), word.end(), isSame) != text.end();
}

/// Between two words where there are some, and never within a letter.
size_t EndOfLine(std::string_view text)
{
    if (text.size() <= LineLength) {
        return text.size();
    }
    size_t blank = text.rfind(' ', LineLength);
    // A blank in the first half would leave a very short line, so the text is cut at 66 bytes
    // instead. The blank itself stays at the end of its line.
    if (blank != text.npos && blank > LineLength / 2) {
        return blank + 1;
    }
    size_t end = LineLength;
    // Steps back over the following bytes of a UTF-8 letter: if one occupies bytes 65 and 66, the
    // cut moves from 66 to 65. The result is at least 1, so the loop in `Lines` gets on.
    while (end > 1 && (text[end] & 0xc0) == 0x80) {
        --end;
    }
    return end;
}

} // namespace

void PanelRows::Begin(std::string_view panel)
{
    _panel = panel;
    Group({});
}

void PanelRows::Group(std::string_view name)
{
    _group = name;
    _isGroupShown = false;
}

std::string PanelRows::KeyOf(std::string_view name)
{
    std::string key = _panel + "/" + _group + "/" + std::string(name);
    // Counts even rows that aren't shown, so folding doesn't renumber them. Two rows "Size" in
    // group "Ball" of panel "Match" get "Match/Ball/Size" and "Match/Ball/Size#1". A touch
    // therefore finds its row only if the panel lists the same names in the same order.
    int number = _keys[key]++;
    return number == 0 ? key : key + "#" + std::to_string(number);
}

const Json* PanelRows::WantedOf(const std::string& key) const
{
    return _touch && _touch->Key == key ? &_touch->Value : nullptr;
}

bool PanelRows::IsFound(std::string_view name) const
{
    std::string place = _panel + " " + _group + " " + std::string(name);
    std::istringstream words(_view.Search);
    for (std::string word; words >> word;) {
        if (!Contains(place, word)) {
            return false;
        }
    }
    return true;
}

bool PanelRows::Show(PanelRow row)
{
    bool isSearching = !_view.Search.empty();
    if (isSearching && !IsFound(row.Name)) {
        return false;
    }
    // A group is seen as soon as there is something in it.
    std::string group = _panel + "/" + _group;
    // A search opens every group, whatever is folded.
    bool isOpen = isSearching || !_view.Turned.contains(group);
    std::string heading = !isSearching ? _group : _group.empty() ? _panel : _panel + ": " + _group;
    // The heading is added with the first row that passes the search, even if the group is folded;
    // otherwise it couldn't be opened again.
    if (!std::exchange(_isGroupShown, true) && !heading.empty()) {
        _rows.push_back({PanelRow::Kinds::Group, group, heading, {}, isOpen});
    }
    if (isOpen) {
        _rows.push_back(std::move(row));
    }
    return isOpen;
}

bool PanelRows::Switch(std::string_view name, bool& value)
{
    std::string key = KeyOf(name);
    const Json* wanted = WantedOf(key);
    value = wanted ? ToBool(*wanted) : value;
    Show({PanelRow::Kinds::Switch, std::move(key), std::string(name), {}, value});
    return wanted;
}

bool PanelRows::Slider(std::string_view name, float& value, float min, float max)
{
    std::string key = KeyOf(name);
    const Json* wanted = WantedOf(key);
    // Only a touched value is clamped: with a range of 0.5 to 4, a wanted 9 becomes 4, while a
    // value that the game itself set outside the range is left alone.
    value = wanted ? Clamp(FromJson<float>(*wanted), min, max) : value;
    Show({PanelRow::Kinds::Slider, std::move(key), std::string(name), Format("{0:0.##}", value), false, value, min,
          max});
    return wanted;
}

bool PanelRows::Time(std::string_view name, int64_t& value)
{
    std::string key = KeyOf(name);
    const Json* wanted = WantedOf(key);
    value = wanted ? FromJson<int64_t>(*wanted) : value;
    Show({PanelRow::Kinds::Time, std::move(key), std::string(name), std::to_string(value)});
    return wanted;
}

bool PanelRows::Choice(std::string_view name, int& chosen, const std::vector<std::string>& options)
{
    std::string key = KeyOf(name);
    int count = static_cast<int>(options.size());
    const Json* wanted = WantedOf(key);
    chosen = wanted ? static_cast<int>(ToInteger(*wanted, 0, count - 1)) : chosen;
    bool isOpen = _view.Turned.contains(key);
    std::string shown = chosen >= 0 && chosen < count ? options[static_cast<size_t>(chosen)] : "–";
    if (Show({PanelRow::Kinds::Choice, key, std::string(name), shown, isOpen}) && isOpen) {
        for (int i = 0; i < count; ++i) {
            // Options carry the key of their choice and their index as the value, which is what
            // the choice reads back when touched. They are added directly, so a search that finds
            // the choice shows all its options.
            _rows.push_back(
                {PanelRow::Kinds::Option, key, options[static_cast<size_t>(i)], std::to_string(i), i == chosen});
        }
    }
    return wanted;
}

bool PanelRows::Touchable(PanelRow::Kinds kind, std::string_view name, std::string_view details)
{
    std::string key = KeyOf(name);
    const Json* wanted = WantedOf(key);
    Show({kind, std::move(key), std::string(name), std::string(details)});
    return wanted;
}

void PanelRows::Lines(std::string_view text, bool isWarning)
{
    while (!text.empty()) {
        std::string_view line = text.substr(0, text.find('\n'));
        // Takes the line break along, if there is one: "a\n\nb" gives three rows with an empty one
        // between, and a break at the very end adds none.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        do {
            size_t end = EndOfLine(line);
            Show({PanelRow::Kinds::Line, {}, std::string(line.substr(0, end)), {}, isWarning});
            line.remove_prefix(end);
        } while (!line.empty());
    }
}

void PanelRows::Lines(const Markup& text)
{
    Lines(TextSpans::Read(text, {}).text);
}

} // namespace Orvanne::Kestrune
