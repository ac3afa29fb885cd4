#pragma once

#include "engine/data/JsonForm.h"

#include <bit>
#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

template <class T>
inline constexpr bool IsReference = false;

/// The named fields of a record or component. The type names each of them once, and scene documents, records and files
/// are read and written by that:
///
///     struct Price
///     {
///         int Coins = 0;
///         std::optional<int> Discount;
///         static void Describe(Fields& fields) { fields("coins", &Price::Coins)("discount", &Price::Discount); }
///     };
///
/// Keys are taken as they stand. What a document doesn't name keeps its value, and what the type doesn't name is
/// ignored. A derived record calls its base's `Describe` first; the base must be the first one.
class Fields
{
public:
    enum class Use
    {
        Both,
        ReadOnly,
        WriteOnly
    };

    struct Field
    {
        std::string name;
        Use use = Use::Both;
        std::function<void(const Json&, void*)> read;
        std::function<Json(const void*)> write;
        /// Refers to something else in its document.
        bool isReference = false;
    };

    Fields() = default;
    explicit Fields(void (*describe)(Fields&));
    ~Fields();
    Fields(const Fields&) = delete;
    Fields& operator=(const Fields&) = delete;

    template <class Owner, class T>
    requires std::is_object_v<T> Fields& operator()(std::string_view name, T Owner::*member, Use use = Use::Both)
    {
        // A pointer to a data member is its distance from the record's start. Described by that, all fields of one type
        // share their code, which keeps large tables quick to compile.
        Add(name, use, std::bit_cast<std::ptrdiff_t>(member), &ReadAs<T>, &WriteAs<T>);
        _fields.back().isReference = IsReference<T>;
        return *this;
    }

    /// A field of a record that the owner holds, as if it were his own.
    template <class Owner, class Inner, class T>
    Fields& Part(std::string_view name, Inner Owner::*inner, T Inner::*member)
    {
        return Add(name, Use::Both, std::bit_cast<std::ptrdiff_t>(inner) + std::bit_cast<std::ptrdiff_t>(member),
                   &ReadAs<T>, &WriteAs<T>);
    }

    /// The numbers of the field that was named last stay between these. Others are an error that says so, in place of a
    /// program that builds a million flags:
    ///
    ///     fields("count", &Flags::Count).Within(0, 500);
    Fields& Within(double min, double max);

    /// A value behind a getter and a setter.
    template <class Owner, class Got, class Taken>
    Fields& operator()(std::string name, Got (Owner::*get)() const, void (Owner::*set)(Taken))
    {
        using T = std::remove_cvref_t<Got>;
        return Add({std::move(name), Use::Both,
                    [set](const Json& json, void* record) { (static_cast<Owner*>(record)->*set)(FromJson<T>(json)); },
                    [get](const void* record) { return ToJson<T>((static_cast<const Owner*>(record)->*get)()); }});
    }

    /// A method that a document can bind to an event. It takes one value at most.
    template <class Owner, class... Taken>
    requires(sizeof...(Taken) <= 1) Fields& operator()(std::string name, void (Owner::*method)(Taken...))
    {
        _handlers.push_back({std::move(name), [method](void* record, const Json& value) {
                                 (static_cast<Owner*>(record)->*method)(FromJson<std::remove_cvref_t<Taken>>(value)...);
                             }});
        return *this;
    }

    /// Absent optional values are left out when written; a record that must name them all says so.
    Fields& WriteNulls()
    {
        _writesNulls = true;
        return *this;
    }

    /// For screens: references that the document doesn't give are the elements of the same name below the component,
    /// and one that is missing is an error.
    Fields& FindByName()
    {
        _findsByName = true;
        return *this;
    }
    bool DoesFindByName() const { return _findsByName; }

    struct Handler
    {
        std::string name;
        std::function<void(void*, const Json&)> call;
    };

    const std::vector<Field>& All() const { return _fields; }
    const Field* Find(std::string_view name) const;
    const Handler* FindHandler(std::string_view name) const;
    bool DoesWriteNulls() const { return _writesNulls; }

private:
    template <class T>
    static void ReadAs(const Json& json, void* value)
    {
        JsonForm<T>::Read(json, *static_cast<T*>(value));
    }
    template <class T>
    static Json WriteAs(const void* value)
    {
        return JsonForm<T>::Write(*static_cast<const T*>(value));
    }

    Fields& Add(Field field);
    Fields& Add(std::string_view name, Use use, std::ptrdiff_t place, void (*read)(const Json&, void*),
                Json (*write)(const void*));

    std::vector<Field> _fields;
    std::vector<Handler> _handlers;
    bool _writesNulls = false;
    bool _findsByName = false;
};

template <class T>
const Fields& FieldsOf()
{
    static const Fields fields(&T::Describe);
    return fields;
}

} // namespace Orvanne
