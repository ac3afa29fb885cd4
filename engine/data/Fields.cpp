/*
 * Keeps the table of a type's named fields and moves records to and from JSON by it. The
 * constructor runs the type's description, which fills the table; `ReadRecord` and `WriteRecord`
 * then follow its order, handing each field's function the record as an untyped pointer. An error
 * gains the field's name at each level on its way out, so a nested one reads like a path.
 */
#include "engine/data/Fields.h"

#include "engine/data/Format.h"

#include <algorithm>

namespace Orvanne {

Fields::Fields(void (*describe)(Fields&))
{
    describe(*this);
}

Fields::~Fields() = default;

// Name and use together are unique, so a ReadOnly and a WriteOnly field may share a name.
Fields& Fields::Add(Field field)
{
    // A derived record may describe a field of its base anew.
    std::erase_if(_fields, [&](const Field& known) { return known.name == field.name && known.use == field.use; });
    _fields.push_back(std::move(field));
    return *this;
}

Fields& Fields::Add(std::string_view name, Use use, std::ptrdiff_t place, void (*read)(const Json&, void*),
                    Json (*write)(const void*))
{
    // The functions keep only the distance, so `record` must point to the start of the described
    // type.
    return Add({std::string(name), use,
                [=](const Json& json, void* record) { read(json, static_cast<std::byte*>(record) + place); },
                [=](const void* record) { return write(static_cast<const std::byte*>(record) + place); }});
}

namespace {

// Goes down into lists, so one range covers each number of a vector.
void ExpectWithin(const Json& value, double min, double max)
{
    if (const JsonList* list = value.AsList()) {
        for (const Json& element : *list) {
            ExpectWithin(element, min, max);
        }
    } else if (double number = ToDouble(value); !(number >= min && number <= max)) {
        // NaN ends here too, as it compares false with both bounds.
        throw JsonError(Format("{0} is not between {1} and {2}", number, min, max));
    }
}

} // namespace

// Wraps the reader of the field added last, so there must be one. A second call adds its range to
// the first.
Fields& Fields::Within(double min, double max)
{
    auto& read = _fields.back().read;
    read = [min, max, read = std::move(read)](const Json& json, void* record) {
        ExpectWithin(json, min, max);
        read(json, record);
    };
    return *this;
}

const Fields::Field* Fields::Find(std::string_view name) const
{
    auto found =
        std::find_if(_fields.begin(), _fields.end(), [name](const Field& field) { return field.name == name; });
    return found == _fields.end() ? nullptr : &*found;
}

const Fields::Handler* Fields::FindHandler(std::string_view name) const
{
    auto found = std::find_if(_handlers.begin(), _handlers.end(), [name](const Handler& h) { return h.name == name; });
    return found == _handlers.end() ? nullptr : &*found;
}

void ReadRecord(const Fields& fields, const Json& json, void* record)
{
    const JsonDictionary& dictionary = ExpectDictionary(json);
    if (StrictReading::IsOn()) {
        for (const auto& entry : dictionary) {
            // A WriteOnly field counts as known here although its value is passed over below, so
            // its key doesn't fail strict reading.
            if (!entry.key.starts_with('_') && !fields.Find(entry.key)) {
                throw JsonError(entry.key + ": there is no such key");
            }
        }
    }
    for (const Fields::Field& field : fields.All()) {
        const Json* value = field.use == Fields::Use::WriteOnly ? nullptr : dictionary.Find(field.name);
        if (!value) {
            continue;
        }
        try {
            field.read(*value, record);
        } catch (const JsonError& error) {
            // Where `Note` returns true, reading goes on with the next field. Otherwise the first
            // error ends it, and fields read before keep their new values.
            if (!PatientReading::Note(field.name, error)) {
                throw JsonError(field.name + ": " + error.what());
            }
        }
    }
}

Json WriteRecord(const Fields& fields, const void* record)
{
    JsonDictionary dictionary;
    for (const Fields::Field& field : fields.All()) {
        if (field.use == Fields::Use::ReadOnly) {
            continue;
        }
        Json value = field.write(record);
        if (!value.IsNull() || fields.DoesWriteNulls()) {
            dictionary[field.name] = std::move(value);
        }
    }
    return dictionary;
}

} // namespace Orvanne
