#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;

/// Fills the header: level, rating, season points, coins and gems. Its numbers run to what is new.
class HeaderView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    /// What runs to its new value.
    struct Counter
    {
        Ref<Label> label;
        float shown = -1.0f;
        int target = 0;
        int written = -1;

        void Advance(float seconds);
    };
    void Refresh();

    Ref<SceneObject> _level;
    Ref<SceneObject> _rating;
    Ref<SceneObject> _season;
    Ref<SceneObject> _coins;
    Ref<SceneObject> _premium;
    Counter _counters[5];
};

} // namespace Orvanne::Kestrune
