#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/SceneTransform.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

/// A thing in the world: a name, a place, children, and components that give it behaviour.
///
/// Switching it on or off is done when the call returns: the hooks of the whole subtree have run. Destroying it ends it
/// at once (every `Ref` reads as empty); its memory lives until the end of the frame, so that it may destroy itself.
class SceneObject final : public Referable
{
public:
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    ~SceneObject();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }

    SceneTransform& Transform() { return _transform; }
    const SceneTransform& Transform() const { return _transform; }

    SceneObject* Parent() const { return _parent; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);
    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return _children; }
    /// A child by name, or by names with slashes between them; none when there is no such child.
    SceneObject* Child(std::string_view path) const;

    /// Its own switch; it is active in the scene when all its parents are active too.
    bool IsActive() const { return _isActive; }
    bool IsActiveInScene() const { return _isActiveInScene; }
    void SetActive(bool isActive);
    void Destroy();
    /// At the end of the program, while everything else still stands.
    static void DestroyAll();

    /// A loaded scene that replaces the others takes this object with it unless it is kept.
    void KeepAcrossScenes() { _isKept = true; }
    bool IsKeptAcrossScenes() const { return _isKept; }

    template <class T>
    T& Add()
    {
        return Add<T>([](T&) {});
    }
    /// `fill` sets fields before the component's `Created`.
    template <class T, class Fill>
    T& Add(Fill&& fill)
    {
        auto component = std::make_unique<T>();
        T& added = *component;
        Adopt(std::move(component), Component::Hooks::Of<T>());
        fill(added);
        Begin(added);
        return added;
    }

    template <class T>
    T* Get() const
    {
        for (const auto& component : _components) {
            if (T* found = dynamic_cast<T*>(component.get())) {
                return found;
            }
        }
        return nullptr;
    }
    /// The first on this object or below it.
    template <class T>
    T* GetInChildren(bool evenInactive = false) const
    {
        if (!evenInactive && !_isActiveInScene) {
            return nullptr;
        }
        if (T* own = Get<T>()) {
            return own;
        }
        for (const auto& child : _children) {
            if (T* found = child->GetInChildren<T>(evenInactive)) {
                return found;
            }
        }
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    // The world.

    static const std::vector<std::unique_ptr<SceneObject>>& Roots();
    /// The first active object with that name or tag; none when there is no such object.
    static SceneObject* Find(std::string_view name);
    static SceneObject* FindWithTag(std::string_view tag);
    /// The first active component of the type.
    template <class T>
    static T* FindFirst()
    {
        for (const auto& root : Roots()) {
            if (T* found = root->GetInChildren<T>()) {
                return found;
            }
        }
        return nullptr;
    }

private:
    friend class Component;
    friend class Loop;
    friend class SceneDocument;

    explicit SceneObject(std::string name) : _name(std::move(name)) {}
    void Adopt(std::unique_ptr<Component> component, Component::Hooks hooks);
    void Begin(Component& component);
    void Remove(Component& component);
    void RefreshActive();
    void End();
    std::unique_ptr<SceneObject> Detach();
    static void Attach(std::unique_ptr<SceneObject> object, SceneObject* parent);
    static void FreeDestroyed();

    std::string _name;
    std::string _tag;
    SceneTransform _transform;
    SceneObject* _parent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    int _layer = 0;
    bool _isActive = true;
    bool _isActiveInScene = false;
    bool _isDestroyed = false;
    bool _isKept = false;
};

inline SceneTransform& Component::Transform() const
{
    return _object->Transform();
}

} // namespace Orvanne
