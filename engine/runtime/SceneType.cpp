/*
 * Keeps the list of component types that scene documents can name, and finds them by name or by a
 * component's actual class. Each `SceneTypeBase` enters itself when constructed and is never taken
 * out, so it must live as long as lookups are made.
 */
#include "engine/runtime/SceneType.h"

#include "engine/runtime/EngineLog.h"

namespace Orvanne {

namespace {

// Filled while the program loads, before any document is read.
std::vector<const SceneTypeBase*>& AllTypes()
{
    // Inside a function, so that it exists before the first global `SceneType` of whichever source
    // file enters itself.
    static std::vector<const SceneTypeBase*> types;
    return types;
}

} // namespace

SceneTypeBase::SceneTypeBase(const std::type_info& type, const Fields& (*fields)(), Component& (*add)(SceneObject&))
    : _type(type), _name(NameOf(type)), _fields(fields), _add(add)
{
    // "Orvanne::ScoreBoard" becomes "ScoreBoard". Without a colon `rfind` gives `npos`, and `npos
    // + 1` is 0, so nothing is cut.
    _name.erase(0, _name.rfind(':') + 1);
    AllTypes().push_back(this);
}

const SceneTypeBase* SceneTypeBase::Find(std::string_view name)
{
    for (const SceneTypeBase* type : AllTypes()) {
        if (type->_name == name) {
            return type;
        }
    }
    return nullptr;
}

const SceneTypeBase* SceneTypeBase::Of(const Component& component)
{
    for (const SceneTypeBase* type : AllTypes()) {
        // Exact class only: an unlisted class derived from a listed one finds nothing.
        if (type->_type == typeid(component)) {
            return type;
        }
    }
    return nullptr;
}

} // namespace Orvanne
