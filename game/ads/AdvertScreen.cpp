#include "game/ads/AdvertScreen.h"

#include "engine/ui/text/Label.h"
#include "game/ads/Film.h"
#include "game/ads/Sponsor.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AdvertScreen> sceneType;

} // namespace

Task<> AdvertScreen::Show(const Sponsor& sponsor)
{
    SceneObject& object = SceneDocument::Create("ui/AdvertScreen.json");
    object.KeepAcrossScenes();
    auto& screen = *object.Get<AdvertScreen>();
    screen._by->Child("Text")->Get<Label>()->SetText(LocalizationManager::Format("ads.film.format", sponsor.Name));
    try {
        screen._film = SceneDocument::Create("ui/films/" + sponsor.Name + ".json", screen._place.Get()).Get<Film>();
    } catch (...) {
        object.Destroy(); // what covers everything must not stay
        throw;
    }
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
}

void AdvertScreen::Frame()
{
    if (!_film || _film->IsOver()) {
        _film ? _seen.TrySetResult() : _seen.TrySetCanceled();
        Object().Destroy();
        return;
    }
    _seconds->SetText(std::to_string(static_cast<int>(std::ceil(_film->SecondsLeft()))));
}

void AdvertScreen::Ask()
{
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
    _question->IsActive() ? GoOn() : Ask();
}

} // namespace Orvanne::Kestrune
