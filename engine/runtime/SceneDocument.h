#pragma once

#include "engine/runtime/SceneType.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

/// Makes objects from a file under `content`:
///
///     { "objects": [
///         { "name": "Scoreboard", "position": [0, 3, 12], "rotation": [0, 180, 0],
///           "ScoreBoard": { "digits": "/Scoreboard/Digits", "blinkSeconds": 0.5 },
///           "children": [
///             { "name": "Digits", "active": false, "TextView": { "size": 40 } },
///             { "from": "scenes/parts/Button.json", "Button": { "Clicked": "..:Reset" } } ] } ] }
///
/// What starts with a capital letter is a component, by its type's name, with the fields that its `Describe` tells;
/// a list adds several of one type. `enabled` and `active` are true unless the document says otherwise.
///
/// A field that refers to an object, or to a component on it, holds a path: from the object itself ("Digits", "../Net",
/// "." for itself) or from the top ("/Scoreboard/Digits"). An event holds what it calls, "path:Method", or just
/// "Method" when the nearest component that has it is meant, on the object itself or above; or a list of such; `{
/// "call": "/Tabs:Select", "with": 2 }` hands over a value of its own.
///
/// `from` takes an object of another document and lays this one's values over it, children of the same name included.
///
/// All objects and fields are there before the first `Created`.
class SceneDocument
{
public:
    /// Makes the objects, still outside the world. Errors are `JsonError`s that name the file and the place in it.
    explicit SceneDocument(std::string file);
    SceneDocument(const SceneDocument&) = delete;
    SceneDocument& operator=(const SceneDocument&) = delete;
    ~SceneDocument();

    /// Fills one component after the other, which also loads what they hold, and then lets each prepare itself. False
    /// when there was none left.
    bool FillNext();
    /// From 0 to 1.
    float Progress() const;
    /// Puts the objects into the world, in the order of the document, and returns the first.
    SceneObject& Enter(SceneObject* parent = nullptr);

    /// All at once: for templates that the game copies as it needs them.
    static SceneObject& Create(std::string file, SceneObject* parent = nullptr);

private:
    template <class T>
    friend struct JsonForm;

    /// A component with its part of the document.
    struct Filling
    {
        SceneObject& object;
        Component& component;
        const SceneTypeBase& type;
        Json values;
    };

    /// What an event calls.
    struct Call
    {
        Ref<Component> target;
        const Fields::Handler* handler;
        std::optional<Json> value;

        void operator()(const Json& given) const
        {
            if (target) {
                handler->call(dynamic_cast<void*>(target.Get()), value ? *value : given);
            }
        }
    };

    void Make(const Json& json, SceneObject* parent, int depth);
    void AddComponents(SceneObject& object, const std::string& typeName, const Json& values);
    bool PrepareNext();
    void Fill(const Filling& filling);
    static void FindByName(const Filling& filling);

    // Seen from the component whose fields are being read.
    static SceneObject& ObjectAt(std::string_view path);
    static Call CallAt(const Json& json);

    std::string _file;
    std::vector<std::unique_ptr<SceneObject>> _objects;
    std::vector<Filling> _fillings;
    size_t _filled = 0;
    size_t _prepared = 0;
};

template <class T>
inline constexpr bool IsReference<Ref<T>> = true;

template <class T>
struct JsonForm<Ref<T>>
{
    static void Read(const Json& json, Ref<T>& value)
    {
        if (json.IsNull()) {
            value = nullptr;
            return;
        }
        SceneObject& object = SceneDocument::ObjectAt(ToText(json));
        if constexpr (std::is_same_v<T, SceneObject>) {
            value = object;
        } else {
            value = object.Get<T>();
            if (!value) {
                throw JsonError(ToText(json) + " has no component of the type that is wanted");
            }
        }
    }
    static Json Write(const Ref<T>&) { return {}; }
};

template <class... Args>
requires(sizeof...(Args) <= 1) struct JsonForm<Event<Args...>>
{
    static void Read(const Json& json, Event<Args...>& event)
    {
        if (const JsonList* list = json.AsList()) {
            for (const Json& call : *list) {
                Read(call, event);
            }
            return;
        }
        event.Add([call = SceneDocument::CallAt(json)](Args... args) { call(Json(ToJson(args)...)); }).LetStay();
    }
    static Json Write(const Event<Args...>&) { return {}; }
};

} // namespace Orvanne
