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

/// A sponsor over everything, also over the dark: with the seconds that are left, and a way out.
class AdvertScreen final : public Component
{
public:
    // They end when the player has seen it all, and are canceled when he leaves before.

    /// Who leaves it is asked whether he means it: he would lose his reward.
    static Task<> ShowFilm(const Sponsor& sponsor);
    /// Goes by itself after some seconds, or at once.
    static Task<> ShowPage(const Sponsor& sponsor);
    static bool IsOpened();

    static void Describe(Fields& fields);

    void Enabled() override;
    void Disabled() override;
    void Frame() override;

private:
    static AdvertScreen& Open(const Sponsor& sponsor, const std::string& film);
    void Ask();
    void GoOn();
    void Leave();
    void OnBackButton(BackButtonEventArgs& args);

    TaskSource<> _seen;
    bool _isPage = false;
    /// By the loading screen.
    bool _wasCovered = false;
    Ref<Film> _film;
    Ref<SceneObject> _place;
    Ref<SceneObject> _by;
    Ref<Label> _seconds;
    Ref<SceneObject> _question;
};

} // namespace Orvanne::Kestrune
