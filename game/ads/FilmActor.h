#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

/// An athlete who plays in a film: he alone, in the picture that stands on the same element, which is as wide as high.
///
///     { "name": "Player", "Box": { "width": 400, "height": 400 }, "PictureView": {}, "FilmActor": { "character": 12,
///     "does": "Ready" } }
class FilmActor final : public Component
{
public:
    static void Describe(Fields& fields);

    /// A state of `AthleteAnimations`.
    void Play(const std::string& state);
    /// His clothes are made when somebody wears them for the first time.
    bool IsDressed() const;

    void Enabled() override;
    void Disabled() override;

private:
    int _character = 1;
    std::string _does = "Ready";
    bool _hasRacket = true;
    /// Degrees: 180 looks out of the picture, 90 to the right.
    float _turn = 180.0f;
    Ref<SceneObject> _studio;
    Ref<Animator> _animator;
    std::vector<Task<>> _dressing;
};

} // namespace Orvanne::Kestrune
