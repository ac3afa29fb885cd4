#pragma once

#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne {

/// A scene on its way into the world. Await it, or watch how far it is.
class SceneLoad
{
public:
    /// From 0 to 1.
    float Progress() const { return *_progress; }
    /// Ends when every object of the scene is there and active.
    const Task<>& Done() const { return _done; }
    auto operator co_await() const { return _done.operator co_await(); }

private:
    friend class Scenes;
    SceneLoad(Task<> done, std::shared_ptr<float> progress) : _done(std::move(done)), _progress(std::move(progress)) {}

    Task<> _done;
    std::shared_ptr<float> _progress;
};

/// Scenes are documents in `content/scenes`.
class Scenes
{
public:
    /// Replaces all objects but those that are kept across scenes, or adds to them. When the document is wrong, the
    /// task fails and the world stays as it was. Loads run one after the other.
    static SceneLoad Load(std::string name, bool isAdditive = false);
    /// How far the youngest load is, from 0 to 1. 0 when there was none.
    static float Progress();
};

} // namespace Orvanne
