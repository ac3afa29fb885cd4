#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

namespace Orvanne {

namespace Detail {

struct RefAnchor
{
    int holders = 0;
    bool isAlive = true;
};

/// `asker`: a function of a template whose `T` tells what is missing.
[[noreturn]] void ThrowMissing(const char* asker);

template <class T>
T& Existing(T* target, const char* asker)
{
    if (!target) [[unlikely]] {
        ThrowMissing(asker);
    }
    return *target;
}

} // namespace Detail

/// Base of what a `Ref` can point at. Main thread only.
class Referable
{
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

protected:
    ~Referable() { LeaveRefs(); }

    /// From now on every `Ref` to this reads as empty.
    void LeaveRefs()
    {
        if (_anchor) {
            _anchor->isAlive = false;
            if (--_anchor->holders == 0) {
                delete _anchor;
            }
            _anchor = nullptr;
        }
        _isGone = true;
    }

private:
    template <class T>
    friend class Ref;

    Detail::RefAnchor* Anchor() const
    {
        static Detail::RefAnchor gone{1, false};
        if (!_anchor && !_isGone) {
            _anchor = new Detail::RefAnchor{1, true};
        }
        return _isGone ? &gone : _anchor;
    }

    mutable Detail::RefAnchor* _anchor = nullptr;
    bool _isGone = false;
};

/// Points at an object or component without owning it: empty once the thing is destroyed.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target), _anchor(target ? static_cast<const Referable*>(target)->Anchor() : nullptr)
    {
        Hold();
    }
    Ref(T& target) : Ref(&target) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}
    Ref(const Ref& other) : _target(other._target), _anchor(other._anchor) { Hold(); }
    Ref(Ref&& other) noexcept
        : _target(std::exchange(other._target, nullptr)), _anchor(std::exchange(other._anchor, nullptr))
    {
    }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(_target, other._target);
        std::swap(_anchor, other._anchor);
        return *this;
    }
    ~Ref()
    {
        if (_anchor && --_anchor->holders == 0) {
            delete _anchor;
        }
    }

    T* Get() const { return _anchor && _anchor->isAlive ? _target : nullptr; }
    T* operator->() const { return &**this; }
    /// To use what isn't there is an error like any other: it ends the hook or handler, not the game.
    T& operator*() const { return Detail::Existing(Get(), __PRETTY_FUNCTION__); }
    explicit operator bool() const { return Get() != nullptr; }
    /// It pointed at something that was destroyed.
    bool IsGone() const { return _anchor && !_anchor->isAlive; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

private:
    void Hold()
    {
        if (_anchor) {
            ++_anchor->holders;
        }
    }

    T* _target = nullptr;
    Detail::RefAnchor* _anchor = nullptr;
};

} // namespace Orvanne
