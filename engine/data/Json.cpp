/*
 * Stores JSON values and builds them from text. nlohmann/json reads the text and reports each
 * piece as an event; `Builder` puts the values straight into our own tree, with no second tree in
 * between. A path of pointers to the open containers tells where the next value goes, and a name
 * waits in `_key` until its value arrives. Dictionaries are plain lists searched from the front,
 * which keeps the order but makes lookups linear; hence names are looked up while there are few
 * and cleared of doubles in one pass when there are many.
 */
#include "engine/data/Json.h"

#include "engine/data/JsonWriter.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <unordered_map>

// The header declares this instantiation extern, so it must exist once, here, or users of the list
// would not link.
template class std::vector<Orvanne::Json>;

namespace Orvanne {

Json::Json() = default;
Json::Json(bool value) : _value(value) {}
Json::Json(int64_t value) : _value(value) {}
Json::Json(double value) : _value(value) {}
Json::Json(std::string value) : _value(std::move(value)) {}
Json::Json(JsonList value) : _value(std::move(value)) {}
Json::Json(JsonDictionary value) : _value(std::move(value)) {}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;
bool Json::operator==(const Json&) const = default;

// `Entry` holds a `Json`, which can hold a dictionary, so `Entry` is still incomplete inside the
// class. Whatever makes, copies or destroys the vector has to stand after its definition.
JsonDictionary::JsonDictionary() = default;
JsonDictionary::JsonDictionary(std::initializer_list<Entry> entries) : _entries(entries) {}
JsonDictionary::JsonDictionary(const JsonDictionary&) = default;
JsonDictionary::JsonDictionary(JsonDictionary&&) noexcept = default;
JsonDictionary& JsonDictionary::operator=(const JsonDictionary&) = default;
JsonDictionary& JsonDictionary::operator=(JsonDictionary&&) noexcept = default;
JsonDictionary::~JsonDictionary() = default;

const Json* JsonDictionary::Find(std::string_view key) const
{
    for (const Entry& entry : _entries) {
        if (entry.key == key) {
            return &entry.value;
        }
    }
    return nullptr;
}

Json* JsonDictionary::Find(std::string_view key)
{
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

// The reference holds only until another entry is added or removed, since the vector may move its
// entries.
Json& JsonDictionary::operator[](std::string_view key)
{
    Json* found = Find(key);
    return found ? *found : _entries.emplace_back(Entry{std::string(key), {}}).value;
}

bool JsonDictionary::Remove(std::string_view key)
{
    return std::erase_if(_entries, [key](const Entry& entry) { return entry.key == key; }) > 0;
}

Json& JsonDictionary::Append(std::string key)
{
    return _entries.emplace_back(Entry{std::move(key), {}}).value;
}

void JsonDictionary::RemoveDoubles()
{
    std::vector<Entry> single;
    // The views point at the keys in `_entries`, so that list must not change before the loop is
    // over.
    std::unordered_map<std::string_view, size_t> places;
    for (Entry& entry : _entries) {
        auto [known, isNew] = places.emplace(entry.key, single.size());
        if (isNew) {
            // The key is copied, not moved: `places` still looks at it.
            single.push_back({entry.key, std::move(entry.value)});
        } else {
            // From a:1, b:2, a:3 comes a:3, b:2.
            single[known->second].value = std::move(entry.value);
        }
    }
    _entries = std::move(single);
}

size_t JsonDictionary::Size() const
{
    return _entries.size();
}
const JsonDictionary::Entry* JsonDictionary::begin() const
{
    return _entries.data();
}
const JsonDictionary::Entry* JsonDictionary::end() const
{
    return _entries.data() + _entries.size();
}
// Order counts: the same names with the same values in another order are not equal.
bool JsonDictionary::operator==(const JsonDictionary& other) const
{
    return _entries == other._entries;
}

Json::Json(float value)
{
    char text[32];
    auto end = std::to_chars(text, text + sizeof text, value).ptr;
    // Widened directly, 0.1f would become 0.10000000149. Its shortest text is "0.1", and reading
    // that as a double gives the number that was meant.
    double exact = value;
    std::from_chars(text, end, exact);
    _value = exact;
}

const char* Json::KindName() const
{
    // In the order of the variant's alternatives, since the index picks the name.
    static constexpr const char* names[] = {"null",   "a bool", "a whole number", "a number",
                                            "a text", "a list", "a dictionary"};
    return names[_value.index()];
}

namespace {

/// Builds our values while the text is read. Documents come from outside: nesting has a limit, and so have names, since
/// whoever looks for one goes through them.
class Builder final : public nlohmann::json_sax<nlohmann::json>
{
public:
    static constexpr size_t MaximumDepth = 200;
    static constexpr size_t MaximumNames = 10'000;
    /// Of more it is faster to look for doubles at the end.
    static constexpr size_t FewNames = 64;

    Json result;

    bool null() override { return Add({}); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(number_integer_t value) override { return Add(static_cast<int64_t>(value)); }
    bool number_unsigned(number_unsigned_t value) override
    {
        // Above the signed range a number is kept as a double, which costs its last digits.
        return value > INT64_MAX ? Add(static_cast<double>(value)) : Add(static_cast<int64_t>(value));
    }
    bool number_float(number_float_t value, const string_t&) override { return Add(value); }
    bool string(string_t& value) override { return Add(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(JsonDictionary()); }
    bool start_array(size_t) override { return Open(JsonList()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(string_t& name) override
    {
        _key = std::move(name);
        return true;
    }
    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& error) override
    {
        throw JsonError(error.what());
    }

private:
    // Makes room for the next value and returns it: the root, a new list element, or the entry
    // named by `_key`. The caller must fill it before anything else is added.
    Json& Place()
    {
        if (_open.empty()) {
            return result;
        }
        if (JsonList* list = _open.back()->AsList()) {
            return list->emplace_back();
        }
        JsonDictionary& dictionary = *_open.back()->AsDictionary();
        // Past `FewNames` repeated names count too, as they are still entries of their own.
        if (dictionary.Size() == MaximumNames) {
            throw JsonError("A dictionary has too many names");
        }
        // The 65th name is the first one appended unseen, which is why `Close` looks for doubles
        // only above 64 entries.
        return dictionary.Size() < FewNames ? dictionary[_key] : dictionary.Append(std::move(_key));
    }
    bool Add(Json value)
    {
        Place() = std::move(value);
        return true;
    }
    bool Open(Json container)
    {
        if (_open.size() == MaximumDepth) {
            throw JsonError("The document is nested too deeply");
        }
        Json& place = Place();
        place = std::move(container);
        // The pointer stays good while the container is open: only the innermost one grows, so no
        // list that holds an open container moves its elements.
        _open.push_back(&place);
        return true;
    }
    bool Close()
    {
        if (JsonDictionary* dictionary = _open.back()->AsDictionary(); dictionary && dictionary->Size() > FewNames) {
            dictionary->RemoveDoubles();
        }
        _open.pop_back();
        return true;
    }

    std::vector<Json*> _open;
    std::string _key;
};

} // namespace

Json Json::Parse(std::string_view text)
{
    Builder builder;
    // Faults in the text leave as `JsonError` from the builder, so the returned flag isn't needed.
    nlohmann::json::sax_parse(text, &builder);
    return std::move(builder.result);
}

std::string Json::Write(int indent) const
{
    JsonWriter writer(indent);
    writer.Write(*this);
    return writer.TakeText();
}

} // namespace Orvanne
