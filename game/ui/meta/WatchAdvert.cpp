/*
 * Plays an advert between two fades of a black screen, then calls one of two callbacks. The
 * routine holds the blocker during the fades and the advert, and releases it before it calls back,
 * so that a callback which opens a window finds the screen free.
 */
#include "game/ui/meta/WatchAdvert.h"

#include "engine/runtime/Routine.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/meta/MessageBox.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

void TellWhyNot(bool hasFailed)
{
    MessageBox::Show(LocalizationManager::Text("ads.video"),
                     LocalizationManager::Text(hasFailed ? "advertisement.failed" : "advertisement.skipped"),
                     MessageBoxButtons::Ok);
}

/// The window that asked for it may have gone meanwhile.
Routine Watch(std::string placement, std::function<void()> seen, std::function<void(bool)> unseen)
{
    FullScreenBlocker blocker("Show advertisement");
    co_await BlackScreen::FadeIn();
    Task<> advert = IAdsService::Current().ShowAdsAsync(std::move(placement));
    // The status is polled each frame because awaiting a failed task would throw here, past the
    // fade out and both callbacks.
    while (!advert.IsCompleted()) {
        co_await NextFrame();
    }
    co_await BlackScreen::FadeOut();
    blocker.Dispose();
    if (advert.Status() == TaskStatus::Done) {
        seen();
    } else {
        // Failed passes true; ended in another way, such as canceled, passes false, which
        // TellWhyNot words as skipped.
        unseen(advert.IsFaulted());
    }
}

} // namespace

void WatchAdvert(std::string placement, std::function<void()> seen, std::function<void(bool hasFailed)> unseen)
{
    RoutineRunner::StartRoutine(Watch(std::move(placement), std::move(seen), unseen ? std::move(unseen) : TellWhyNot));
}

} // namespace Orvanne::Kestrune
