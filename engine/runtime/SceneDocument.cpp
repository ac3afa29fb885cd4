/*
 * Turns a JSON document into scene objects in stages. The constructor builds the whole tree
 * outside the world and notes each component with its values in `_fillings`. FillNext then reads
 * those values, one component per call, and after the last one starts over to call Prepared. Enter
 * finally attaches the top objects and activates them, which is when their hooks can run. While a
 * component is being filled, `current` tells the path lookups which document and which component
 * they start from.
 */
#include "engine/runtime/SceneDocument.h"

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <stdexcept>

namespace Orvanne {

namespace {

// Levels of children and steps of `from` both count. A file whose child takes the same file gets
// one level deeper each time, and stops at depth 101. Nesting without `from` is not checked.
constexpr int MaximumDepth = 100;

// Set by FillNext for the time of one Fill. ObjectAt and CallAt use it unchecked, so fields that
// hold paths or calls can be read only then.
SceneDocument* current = nullptr;

/// What a document says of an object itself.
struct ObjectValues
{
    std::string name;
    std::string tag;
    int layer = 0;
    bool isActive = true;
    Vector3 position;
    Quaternion rotation;
    Vector3 scale = Vector3::One();

    static void Describe(Fields& fields)
    {
        fields("name", &ObjectValues::name)("tag", &ObjectValues::tag)("layer", &ObjectValues::layer);
        fields("active", &ObjectValues::isActive)("position", &ObjectValues::position);
        fields("rotation", &ObjectValues::rotation)("scale", &ObjectValues::scale);
    }
};

/// A document's text is read once: templates are copied often.
const Json& Parsed(const std::string& file)
{
    static ProcessState<std::map<std::string, Json>> documents;
    auto found = documents->find(file);
    if (found == documents->end()) {
        auto text = Files::ReadText(Folders::Content() / file);
        if (!text) {
            throw JsonError("there is no file " + file);
        }
        // Parsing comes before the insertion, so a broken text leaves no entry. A std::map keeps
        // its elements in place, so the returned reference outlasts later insertions.
        found = documents->emplace(file, Json::Parse(*text)).first;
    }
    return found->second;
}

/// A document holds a list of objects, or is one.
JsonList ObjectsIn(const Json& document)
{
    const Json* objects = ExpectDictionary(document).Find("objects");
    return objects ? ExpectList(*objects) : JsonList{document};
}

void LayOver(JsonDictionary& values, const JsonDictionary& newer);

// Children match by the name written in the document; one without a name is appended, even if its
// `from` would give it one. A and C laid over A and B give A, B and C, with the two A merged.
void LayOver(JsonList& children, const JsonList& newer)
{
    for (const Json& child : newer) {
        const Json* name = ExpectDictionary(child).Find("name");
        auto known = std::find_if(children.begin(), children.end(), [&](const Json& other) {
            const Json* otherName = ExpectDictionary(other).Find("name");
            return name && otherName && *name == *otherName;
        });
        if (known == children.end()) {
            children.push_back(child);
        } else {
            LayOver(*known->AsDictionary(), ExpectDictionary(child));
        }
    }
}

// Dictionaries are merged key by key, so a newer {"size": 9} keeps the other fields of a
// component. Other values are replaced whole, also a list of components.
void LayOver(JsonDictionary& values, const JsonDictionary& newer)
{
    for (const auto& [key, value] : newer) {
        Json& place = values[key];
        if (key == "children" && place.AsList()) {
            LayOver(*place.AsList(), ExpectList(value));
        } else if (place.AsDictionary() && value.AsDictionary()) {
            LayOver(*place.AsDictionary(), *value.AsDictionary());
        } else {
            place = value;
        }
    }
}

/// The object with what it takes from another document.
JsonDictionary Whole(const Json& object, int depth)
{
    const JsonDictionary& own = ExpectDictionary(object);
    const Json* from = own.Find("from");
    if (!from) {
        return own;
    }
    if (depth > MaximumDepth) {
        throw JsonError(ToText(*from) + " takes itself from itself");
    }
    // The template is resolved first, with any `from` of its own, and only the first object of its
    // document counts. Children keep their `from` until Make reaches them.
    JsonDictionary whole = Whole(ObjectsIn(Parsed(ToText(*from))).at(0), depth + 1);
    LayOver(whole, own);
    // Laying `own` over has brought its `from` along; Make would refuse it as an unknown key.
    whole.Remove("from");
    return whole;
}

std::string PathOf(const SceneObject& object)
{
    return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
}

/// To the nearest object of that name below; empty when there is none.
std::string PathTo(const SceneObject& object, const std::string& name)
{
    // Goes down level by level, so that a near object wins over a deeper one that stands earlier
    // in the document. The object itself is not considered.
    std::vector<std::pair<const SceneObject*, std::string>> level{{&object, {}}};
    while (!level.empty()) {
        std::vector<std::pair<const SceneObject*, std::string>> next;
        for (const auto& [parent, path] : level) {
            for (const auto& child : parent->Children()) {
                if (child->Name() == name) {
                    return path + name;
                }
                next.emplace_back(child.get(), path + child->Name() + "/");
            }
        }
        level = std::move(next);
    }
    return {};
}

} // namespace

SceneDocument::SceneDocument(std::string file) : _file(std::move(file))
{
    try {
        for (const Json& object : ObjectsIn(Parsed(_file))) {
            Make(object, nullptr, 0);
        }
        if (_objects.empty()) {
            // Enter returns the first object and relies on there being one.
            throw JsonError("it holds no object");
        }
    } catch (const std::exception& error) {
        throw JsonError(_file + ": " + error.what());
    }
}

SceneDocument::~SceneDocument() = default;

void SceneDocument::Make(const Json& json, SceneObject* parent, int depth)
{
    JsonDictionary whole = Whole(json, depth);
    auto values = FromJson<ObjectValues>(whole);
    std::unique_ptr<SceneObject> made(new SceneObject(values.name));
    SceneObject& object = *made;
    object._tag = values.tag;
    object._layer = values.layer;
    // Set directly and not through SetActive, so that no hook runs while the tree is still being
    // built.
    object._isActive = values.isActive;
    object._transform.SetLocalPosition(values.position);
    object._transform.SetLocalRotation(values.rotation);
    object._transform.SetLocalScale(values.scale);
    // Attached before its components and children are made: the errors below then name the full
    // path. `object` stays valid, since only the owning pointer moves.
    if (parent) {
        SceneObject::Attach(std::move(made), parent);
    } else {
        _objects.push_back(std::move(made));
    }

    for (const auto& [key, value] : whole) {
        // The cast is needed because isupper is undefined for negative char values.
        if (std::isupper(static_cast<unsigned char>(key[0]))) {
            AddComponents(object, key, value);
        } else if (key == "children") {
            for (const Json& child : ExpectList(value)) {
                Make(child, &object, depth + 1);
            }
        } else if (!FieldsOf<ObjectValues>().Find(key)) {
            throw JsonError(PathOf(object) + ": an object has no value " + key);
        }
    }
}

void SceneDocument::AddComponents(SceneObject& object, const std::string& typeName, const Json& values)
{
    if (const JsonList* several = values.AsList()) {
        for (const Json& one : *several) {
            AddComponents(object, typeName, one);
        }
        return;
    }
    const SceneTypeBase* type = SceneTypeBase::Find(typeName);
    if (!type) {
        throw JsonError(PathOf(object) + ": there is no component type " + typeName);
    }
    // The component exists from here on but is filled later, so paths may point to objects further
    // down the document. The values are copied because Make's dictionary is gone by then.
    _fillings.push_back({object, type->AddTo(object), *type, values});
}

bool SceneDocument::FillNext()
{
    if (_filled == _fillings.size()) {
        return PrepareNext();
    }
    // Filling can load another document, which sets `current` for itself. The outer one is put
    // back on success and on failure.
    SceneDocument* outer = std::exchange(current, this);
    const Filling& filling = _fillings[_filled];
    try {
        Fill(filling);
    } catch (const std::exception& error) {
        current = outer;
        throw JsonError(_file + ": " + PathOf(filling.object) + ": " + filling.type.Name() + ": " + error.what());
    }
    current = outer;
    // Moves on only after Fill, because ObjectAt takes the component at `_filled` as its starting
    // point.
    ++_filled;
    return true;
}

bool SceneDocument::PrepareNext()
{
    if (_prepared == _fillings.size()) {
        return false;
    }
    const Filling& filling = _fillings[_prepared++];
    bool isSwitchedOff = false;
    // Nothing is in the world yet, so the objects' own switches are followed up to the top. A
    // component below a switched-off object is passed over but still counts as a step.
    for (const SceneObject* at = &filling.object; at; at = at->Parent()) {
        isSwitchedOff |= !at->IsActive();
    }
    if (!isSwitchedOff) {
        Guarded("Prepared", [&] { filling.component.Prepared(); });
    }
    return true;
}

void SceneDocument::Fill(const Filling& filling)
{
    const Fields& fields = filling.type.AllFields();
    for (const auto& [key, value] : ExpectDictionary(filling.values)) {
        if (key == "enabled") {
            filling.component.SetEnabled(ToBool(value));
        } else if (!fields.Find(key)) {
            throw JsonError("it has no field " + key);
        }
    }
    // The cast to void* gives the address of the complete component, which may differ from that of
    // its Component base.
    ReadRecord(fields, filling.values, dynamic_cast<void*>(&filling.component));
    if (fields.DoesFindByName()) {
        FindByName(filling);
    }
}

void SceneDocument::FindByName(const Filling& filling)
{
    for (const Fields::Field& field : filling.type.AllFields().All()) {
        // A null in the document counts as given and leaves the reference empty.
        if (!field.isReference || ExpectDictionary(filling.values).Contains(field.name)) {
            continue;
        }
        std::string path = PathTo(filling.object, field.name);
        if (path.empty()) {
            throw JsonError("no element below it is called " + field.name);
        }
        // Read as if the document had held the path: a field "digits" with such an object under
        // "Panel" gets "Panel/digits".
        field.read(Json(path), dynamic_cast<void*>(&filling.component));
    }
}

float SceneDocument::Progress() const
{
    // Each component counts twice, once filled and once prepared: with 4 components, all filled
    // and 2 prepared, it is 6 / 8 = 0.75. Without any, 1 avoids a division by zero.
    return _fillings.empty() ? 1.0f
                             : static_cast<float>(_filled + _prepared) / static_cast<float>(2 * _fillings.size());
}

SceneObject& SceneDocument::Enter(SceneObject* parent)
{
    std::vector<SceneObject*> entered;
    for (auto& object : std::exchange(_objects, {})) {
        entered.push_back(object.get());
        SceneObject::Attach(std::move(object), parent);
    }
    // A second pass, so that the first hooks already find all top objects in their places. Enter
    // works once per document, as `_objects` is empty afterwards.
    for (SceneObject* object : entered) {
        object->RefreshActive();
    }
    return *entered.front();
}

SceneObject& SceneDocument::Create(std::string file, SceneObject* parent)
{
    SceneDocument document(std::move(file));
    while (document.FillNext()) {
    }
    return document.Enter(parent);
}

SceneObject& SceneDocument::ObjectAt(std::string_view path)
{
    SceneObject* at = &current->_fillings[current->_filled].object;
    std::string_view rest = path;
    if (path.starts_with('/')) {
        // In "/Right/Inner" the second slash is at 6, so 5 characters give "Right", and the rest
        // starts at 5 + 2 = 7 with "Inner". For "/A" there is no second slash, and the rest is
        // empty.
        rest = path.substr(1, path.find('/', 1) - 1);
        at = nullptr;
        for (const auto& object : current->_objects) {
            if (object->Name() == rest) {
                at = object.get();
                break;
            }
        }
        rest = path.substr(std::min(path.size(), rest.size() + 2));
    }
    // An empty path means the object itself. Going above a top object gives null, which ends the
    // walk and leads to the error below.
    while (at && !rest.empty()) {
        std::string_view name = rest.substr(0, rest.find('/'));
        rest.remove_prefix(std::min(rest.size(), name.size() + 1));
        if (name == "..") {
            at = at->Parent();
        } else if (name != ".") {
            at = at->Child(name);
        }
    }
    if (!at) {
        throw JsonError("there is no object " + std::string(path));
    }
    return *at;
}

SceneDocument::Call SceneDocument::CallAt(const Json& json)
{
    const JsonDictionary* parts = json.AsDictionary();
    const Json* value = parts ? parts->Find("with") : nullptr;
    std::string call = ToText(parts && parts->Find("call") ? *parts->Find("call") : json);
    // "/Right/Inner:Show" looks on Inner alone, and ":Clear" on the object itself alone, as its
    // path is empty. "Clear" without a colon starts at the object and climbs through its parents.
    size_t colon = call.rfind(':');
    bool isNearest = colon == std::string::npos;
    std::string name = isNearest ? call : call.substr(colon + 1);
    for (SceneObject* at = &ObjectAt(isNearest ? "." : call.substr(0, colon)); at;
         at = isNearest ? at->Parent() : nullptr) {
        for (const auto& component : at->Components()) {
            const SceneTypeBase* type = SceneTypeBase::Of(*component);
            if (const Fields::Handler* handler = type ? type->AllFields().FindHandler(name) : nullptr) {
                return {component.get(), handler, value ? std::optional(*value) : std::nullopt};
            }
        }
    }
    throw JsonError("nothing answers " + call);
}

} // namespace Orvanne
