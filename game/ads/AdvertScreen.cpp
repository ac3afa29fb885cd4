/*
 * Covers the game with a sponsor's film or page and turns the way it ends into a task. Open builds
 * the screen and puts the film into it. Frame then watches the film and sets the result when it is
 * over, while Leave cancels. Both settle `_seen` before they destroy the object that owns it.
 */
#include "game/ads/AdvertScreen.h"

#include "engine/graphics/Graphics.h"
#include "engine/ui/text/Label.h"
#include "game/ads/Film.h"
#include "game/ads/Sponsor.h"
#include "game/ads/SponsorCard.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AdvertScreen> advertScreenType;

} // namespace

AdvertScreen& AdvertScreen::Open(const Sponsor& sponsor, const std::string& film)
{
    SceneObject& object = SceneDocument::Create("ui/AdvertScreen.json");
    object.KeepAcrossScenes();
    auto& screen = *object.Get<AdvertScreen>();
    screen._by->Child("Text")->Get<Label>()->SetText(LocalizationManager::Format("ads.film.format", sponsor.Name));
    try {
        // ShowFilm passes the sponsor's name, so there must be a document of that name below
        // `ui/films/`.
        screen._film = SceneDocument::Create("ui/films/" + film + ".json", screen._place.Get()).Get<Film>();
    } catch (...) {
        object.Destroy(); // what covers everything must not stay
        throw;
    }
    return screen;
}

Task<> AdvertScreen::ShowFilm(const Sponsor& sponsor)
{
    return Open(sponsor, sponsor.Name)._seen.Task();
}

Task<> AdvertScreen::ShowPage(const Sponsor& sponsor)
{
    AdvertScreen& screen = Open(sponsor, "parts/Page");
    screen._isPage = true;
    screen._film->Object().GetInChildren<SponsorCard>()->Show(sponsor);
    return screen._seen.Task();
}

bool AdvertScreen::IsOpened()
{
    return SceneObject::FindFirst<AdvertScreen>() != nullptr;
}

void AdvertScreen::Describe(Fields& fields)
{
    using Me = AdvertScreen;
    fields("Place", &Me::_place)("By", &Me::_by)("Seconds", &Me::_seconds)("Question", &Me::_question);
    fields("Ask", &Me::Ask)("GoOn", &Me::GoOn)("Leave", &Me::Leave);
    fields.FindByName();
}

void AdvertScreen::Enabled()
{
    Listen(UIManager::BackButton_E, &AdvertScreen::OnBackButton);
    // Something else may cover the cameras already, so the old value is kept and Disabled puts it
    // back instead of clearing it.
    _wasCovered = std::exchange(Graphics::AreCamerasCovered(), true);
}

void AdvertScreen::Disabled()
{
    Graphics::AreCamerasCovered() = _wasCovered;
}

void AdvertScreen::Frame()
{
    if (!_film || _film->IsOver()) {
        // A film that has vanished wasn't seen to its end, so that counts as canceled.
        _film ? _seen.TrySetResult() : _seen.TrySetCanceled();
        Object().Destroy();
        return;
    }
    // Rounded up: with 0.2 seconds left it still reads 1.
    _seconds->SetText(std::to_string(static_cast<int>(std::ceil(_film->SecondsLeft()))));
}

void AdvertScreen::Ask()
{
    if (_isPage) {
        Leave();
        return;
    }
    // With the film's clock stopped, Frame can't end the screen under the open question.
    _film->IsPaused = true;
    _question->SetActive(true);
}

void AdvertScreen::GoOn()
{
    _film->IsPaused = false;
    _question->SetActive(false);
}

void AdvertScreen::Leave()
{
    _seen.TrySetCanceled();
    Object().Destroy();
}

void AdvertScreen::OnBackButton(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    // Back while the question is open means going on; on a page, Ask leaves at once.
    _question->IsActive() ? GoOn() : Ask();
}

} // namespace Orvanne::Kestrune
