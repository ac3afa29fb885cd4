#pragma once

#include "engine/data/Fields.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

/// What scene documents know of a component's type.
class SceneTypeBase
{
public:
    /// The class's name without namespaces.
    const std::string& Name() const { return _name; }
    const Fields& AllFields() const { return _fields(); }
    Component& AddTo(SceneObject& object) const { return _add(object); }

    /// None when no such type was made known.
    static const SceneTypeBase* Find(std::string_view name);
    static const SceneTypeBase* Of(const Component& component);

protected:
    SceneTypeBase(const std::type_info& type, const Fields& (*fields)(), Component& (*add)(SceneObject&));
    ~SceneTypeBase() = default;

private:
    const std::type_info& _type;
    std::string _name;
    const Fields& (*_fields)();
    Component& (*_add)(SceneObject&);
};

/// One line in a component's .cpp lets scene documents name it and fill what its `Describe` tells:
///
///     const SceneType<ScoreBoard> scoreBoardType;
template <class T>
class SceneType final : SceneTypeBase
{
public:
    SceneType()
        : SceneTypeBase(typeid(T), FieldsOrNone, [](SceneObject& object) -> Component& { return object.Add<T>(); })
    {
    }

private:
    static const Fields& FieldsOrNone()
    {
        if constexpr (Record<T>) {
            return FieldsOf<T>();
        } else {
            static const Fields none;
            return none;
        }
    }
};

} // namespace Orvanne
