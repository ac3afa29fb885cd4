#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct BackButtonEventArgs;
class Film;
struct Sponsor;

/// A sponsor's film over everything, also over the dark: with the seconds that are left, and a way out.
class AdvertScreen final : public Component
{
public:
    /// Ends when the player has seen it all; canceled when he leaves before.
    static Task<> Show(const Sponsor& sponsor);
    static bool IsOpened();

    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void Ask();
    void GoOn();
    void Leave();
    void OnBackButton(BackButtonEventArgs& args);

    TaskSource<> _seen;
    Ref<Film> _film;
    Ref<SceneObject> _place;
    Ref<SceneObject> _by;
    Ref<Label> _seconds;
    Ref<SceneObject> _question;
};

} // namespace Orvanne::Kestrune
