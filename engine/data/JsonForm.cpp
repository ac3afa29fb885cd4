/*
 * Turns parsed JSON into bools, numbers, texts, vectors, colours, gradients and curves, and back
 * again. The scalar conversions try one kind of value after another and throw when none fits; the
 * readers of shapes call them for each number and so accept the same forms. Two thread-local
 * switches decide about failures: under strict reading a null no longer counts as false or zero,
 * and errors are thrown even if somebody is patient. The shape readers assign only once everything
 * has been read, so a target keeps its old value when one throws.
 */
#include "engine/data/JsonForm.h"

#include "engine/data/Palette.h"

#include <charconv>
#include <cmath>

namespace Orvanne {

namespace {

[[noreturn]] void Refuse(const Json& value, const char* wanted)
{
    // The whole value is written and then cut to 60 characters, so that a large list doesn't flood
    // the message.
    std::string shown = value.Write();
    throw JsonError(std::string("expected ") + wanted + ", found " + value.KindName() + " " + shown.substr(0, 60));
}

/// Servers write null for what is not set. In an authored file it is a slip.
bool IsUnset(const Json& value)
{
    return value.IsNull() && !StrictReading::IsOn();
}

std::string_view Trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n";
    size_t from = text.find_first_not_of(blanks);
    return from == text.npos ? std::string_view() : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

// Takes the text only if all of it is the number: "12px" fails, and so does "3.0" when T is an
// integer. `value` may have been changed even when the result is false.
template <class T>
bool ParseWhole(std::string_view text, T& value)
{
    text = Trimmed(text);
    // `from_chars` takes a minus but no plus.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
    }
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() && !text.empty();
}

// `word` must be in small letters; only `text` is folded, by setting the bit that tells small
// letters from capitals.
bool IsWord(std::string_view text, std::string_view word)
{
    return std::equal(text.begin(), text.end(), word.begin(), word.end(),
                      [](char a, char b) { return (a | 0x20) == b; });
}

} // namespace

// Of texts only the two words pass, in any case and with blanks around them; "1" is refused
// although the number 1 is true.
bool ToBool(const Json& value)
{
    if (const bool* boolean = value.AsBool()) {
        return *boolean;
    }
    if (const int64_t* integer = value.AsInteger()) {
        return *integer != 0;
    }
    if (const double* number = value.AsDouble()) {
        return *number != 0.0;
    }
    if (const std::string* text = value.AsText()) {
        if (IsWord(Trimmed(*text), "true")) {
            return true;
        }
        if (IsWord(Trimmed(*text), "false")) {
            return false;
        }
    }
    if (IsUnset(value)) {
        return false;
    }
    Refuse(value, "true or false");
}

// Both bounds belong to the range. They are checked at the end, whatever kind the number came
// from.
int64_t ToInteger(const Json& value, int64_t min, int64_t max)
{
    // Stays zero for a null that may be unset. A text is parsed into it inside the last condition
    // below.
    int64_t integer = 0;
    if (const int64_t* found = value.AsInteger()) {
        integer = *found;
    } else if (const double* number = value.AsDouble()) {
        // Halves follow the current rounding mode, by default to even: 2.5 gives 2 and 3.5 gives
        // 4.
        double whole = std::nearbyint(*number);
        // The cast is undefined outside this range. The upper bound is excluded because 2^63
        // itself no longer fits, and the negated form also catches NaN, for which each comparison
        // is false.
        if (!(whole >= -9223372036854775808.0 && whole < 9223372036854775808.0)) {
            Refuse(value, "a whole number");
        }
        integer = static_cast<int64_t>(whole);
    } else if (const bool* boolean = value.AsBool()) {
        integer = *boolean;
    } else if (const std::string* text = value.AsText(); !IsUnset(value) && (!text || !ParseWhole(*text, integer))) {
        // Enumerations come here when they have no such member.
        Refuse(value, text ? "a whole number or a known name" : "a whole number");
    }
    // For a byte with bounds 0 and 255, 256 throws here instead of wrapping to 0.
    if (integer < min || integer > max) {
        throw JsonError("the number " + std::to_string(integer) + " is out of range");
    }
    return integer;
}

double ToDouble(const Json& value)
{
    if (const double* number = value.AsDouble()) {
        return *number;
    }
    if (const int64_t* integer = value.AsInteger()) {
        return static_cast<double>(*integer);
    }
    if (const bool* boolean = value.AsBool()) {
        return *boolean;
    }
    double parsed = 0.0;
    // Unlike in `ToInteger`, a text may have a fraction or an exponent here.
    if (const std::string* text = value.AsText(); text && ParseWhole(*text, parsed)) {
        return parsed;
    }
    if (IsUnset(value)) {
        return 0.0;
    }
    Refuse(value, "a number");
}

// Refuses nothing: lists and dictionaries come out as their JSON text. "True" as the key of a map
// can be read back, since `ToBool` ignores case.
std::string ToText(const Json& value)
{
    if (const std::string* text = value.AsText()) {
        return *text;
    }
    if (const bool* boolean = value.AsBool()) {
        return *boolean ? "True" : "False";
    }
    return value.IsNull() ? std::string() : value.Write();
}

// The reference points into `json` and lives no longer than it.
const JsonList& ExpectList(const Json& json)
{
    if (const JsonList* list = json.AsList()) {
        return *list;
    }
    Refuse(json, "a list");
}

const JsonDictionary& ExpectDictionary(const Json& json)
{
    if (const JsonDictionary* dictionary = json.AsDictionary()) {
        return *dictionary;
    }
    Refuse(json, "a dictionary");
}

bool PatientReading::Note(std::string_view where, const JsonError& error)
{
    // True tells the caller to skip the value and go on; false, that it must throw the error
    // again.
    if (!_current || StrictReading::IsOn()) {
        return false;
    }
    constexpr size_t enough = 2000;
    // Checked before adding, so the last message may run past the limit. Later ones are dropped,
    // but their values are still skipped.
    if (_current->_problems.size() < enough) {
        _current->_problems += std::string(where) + ": " + error.what() + ". ";
    }
    return true;
}

namespace {

/// The numbers of a short list, whose length must be one of two.
std::array<float, 4> Numbers(const Json& json, size_t count, size_t orCount = 0)
{
    const JsonList& list = ExpectList(json);
    if (list.size() != count && list.size() != orCount) {
        throw JsonError("expected " + std::to_string(count) + " numbers, found " + std::to_string(list.size()));
    }
    // Has room for four, so no caller may ask for more. Numbers that the list lacks stay zero.
    std::array<float, 4> numbers{};
    for (size_t i = 0; i < list.size(); ++i) {
        numbers[i] = static_cast<float>(ToDouble(list[i]));
    }
    return numbers;
}

} // namespace

void JsonForm<Vector2>::Read(const Json& json, Vector2& value)
{
    auto numbers = Numbers(json, 2);
    value = {numbers[0], numbers[1]};
}

Json JsonForm<Vector2>::Write(Vector2 value)
{
    // The floats keep their short decimal form through `Json(float)`.
    return JsonList{value.x, value.y};
}

void JsonForm<Vector3>::Read(const Json& json, Vector3& value)
{
    auto numbers = Numbers(json, 3);
    value = {numbers[0], numbers[1], numbers[2]};
}

Json JsonForm<Vector3>::Write(Vector3 value)
{
    return JsonList{value.x, value.y, value.z};
}

void JsonForm<Quaternion>::Read(const Json& json, Quaternion& value)
{
    value = Quaternion::Euler(FromJson<Vector3>(json));
}

// The angles may differ from those once read, since several triples describe the same rotation.
Json JsonForm<Quaternion>::Write(Quaternion value)
{
    return ToJson(value.EulerAngles());
}

void JsonForm<Color>::Read(const Json& json, Color& value)
{
    if (const std::string* text = json.AsText()) {
        unsigned rgba = 0;
        const char* end = text->data() + text->size();
        bool hasAlpha = text->size() == 9;
        // The length allows at most eight digits, which fit the 32 bits; the end check refuses a
        // text like "#12345g".
        if (text->starts_with('#') && (hasAlpha || text->size() == 7) &&
            std::from_chars(text->data() + 1, end, rgba, 16).ptr == end) {
            // Without alpha the colour is made opaque: #ff8800 becomes ff8800ff, which gives 1,
            // 0.533, 0 and 1.
            rgba = hasAlpha ? rgba : rgba << 8 | 255;
            value = {(rgba >> 24) / 255.0f, ((rgba >> 16) & 255) / 255.0f, ((rgba >> 8) & 255) / 255.0f,
                     (rgba & 255) / 255.0f};
        } else if (const Color* named = text->empty() || text->starts_with('#') ? nullptr : Palette::Find(*text)) {
            // Only a text without "#" is looked up as a name, so a mistyped hash colour goes to
            // the refusal.
            value = *named;
        } else {
            Refuse(json, "a colour like #ff8800, or the name of one in content/ui/colors.json");
        }
        return;
    }
    auto numbers = Numbers(json, 4, 3);
    // With three numbers the fourth is zero, which would be fully transparent; hence the explicit
    // 1.
    value = {numbers[0], numbers[1], numbers[2], json.AsList()->size() == 4 ? numbers[3] : 1.0f};
}

// Writes four numbers, even if the colour was read from a name or a hash text.
Json JsonForm<Color>::Write(Color value)
{
    return JsonList{value.r, value.g, value.b, value.a};
}

void JsonForm<Gradient>::Read(const Json& json, Gradient& value)
{
    std::vector<Gradient::Key> keys;
    for (const Json& key : ExpectList(json)) {
        const JsonList& parts = ExpectList(key);
        if (parts.size() != 2) {
            throw JsonError("expected a place and a colour, found " + key.Write());
        }
        // The colour may take each form that a colour has elsewhere, names included.
        keys.emplace_back(static_cast<float>(ToDouble(parts[0])), FromJson<Color>(parts[1]));
    }
    value = Gradient(std::move(keys));
}

Json JsonForm<Gradient>::Write(const Gradient& value)
{
    JsonList keys;
    for (const auto& [place, color] : value.Keys()) {
        keys.push_back(JsonList{place, ToJson(color)});
    }
    return keys;
}

void JsonForm<Curve>::Read(const Json& json, Curve& value)
{
    std::vector<Curve::Key> keys;
    bool isLinear = true;
    for (const Json& key : ExpectList(json)) {
        auto numbers = Numbers(key, 2, 4);
        // A single key with four numbers makes the whole curve one with tangents; keys with two
        // numbers then get zero for both, so they lie flat.
        isLinear &= key.AsList()->size() == 2;
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    value = isLinear ? Curve::Linear(std::move(keys)) : Curve(std::move(keys));
}

// Writes the tangents with each key, so a curve with keys is read back by them and not made linear
// anew.
Json JsonForm<Curve>::Write(const Curve& value)
{
    JsonList keys;
    for (const Curve::Key& key : value.Keys()) {
        keys.push_back(JsonList{key.time, key.value, key.inTangent, key.outTangent});
    }
    return keys;
}

} // namespace Orvanne
