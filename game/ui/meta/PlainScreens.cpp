/*
 * Draws one line of text over the picture and keeps one action for the next tap. All the screens
 * go through the private Show, which replaces line and action together and clears the main screen
 * flag, so nothing of the screen before is left. The constructor subscribes Paint and OnPointer,
 * which read that state whenever the engine draws or a pointer moves. Matches, reloads and the way
 * back to the club are left to the session controller.
 */
#include "game/ui/meta/PlainScreens.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Routine.h"
#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"

namespace Orvanne::Kestrune {

namespace {

/// Of the league, or with the coach when there is none.
void PlayNextMatch()
{
    const PlayerData& player = *Grid::PLC()->PlayerData();
    auto fixture = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    // Empty without a league, and also when the league has no fixture for him.
    if (fixture) {
        Grid::SEC()->StartLeagueMatch(fixture);
    } else {
        Grid::SEC()->StartTrainingMatch(GameData::Instance().Coaches.at(0), TrainingType::Basic);
    }
}

Routine ReturnLater()
{
    co_await Seconds(3.5f);
    Grid::SEC()->ReturnToClub();
}

} // namespace

PlainScreens::PlainScreens()
    : _paint(Graphics::Paint_E.Add([this](Painter& painter) { Paint(painter); })),
      _pointer(Input::Pointer_E.Add([this](PointerEvent& pointer) { OnPointer(pointer); }))
{
}

void PlainScreens::Show(std::string line, std::function<void()> tapped)
{
    _line = std::move(line);
    _tapped = std::move(tapped);
    _isMainScreenShown = false;
}

void PlainScreens::ShowLoading(std::string_view operation)
{
    Show(LocalizationManager::Text(operation));
    IMatchPresentation::Current().ShowGrey(0.3f);
}

void PlainScreens::HideLoading()
{
    // An empty line makes Paint draw nothing, and without an action OnPointer ignores taps.
    Show({});
    IMatchPresentation::Current().HideGrey(0.5f);
}

void PlainScreens::ShowMainScreen()
{
    Show(LocalizationManager::Text("friends.play"), PlayNextMatch);
    // Must follow Show, which sets the flag to false.
    _isMainScreenShown = true;
}

void PlainScreens::ShowError(ErrorCode code, const std::string&)
{
    // An error can come in the middle of loading, and HideLoading may then not be called to lift
    // the grey.
    IMatchPresentation::Current().HideGrey(0.5f);
    Show(LocalizationManager::GetErrorDescription(code), [this] { ShowMainScreen(); });
}

void PlainScreens::ShowLoadingError(ErrorCode code, const std::string&)
{
    Show(LocalizationManager::GetErrorDescription(code), [] { Grid::SEC()->ReloadGame(); });
}

void PlainScreens::ShowMatchResult(const MatchEndEventArgs& result)
{
    bool isWon = IsBottom(result.WinnerSide);
    Show(isWon ? LocalizationManager::Text("practice.won")
               : LocalizationManager::Format("practice.lost", result.MatchInfo->OpponentName()));
    // The line was shown without an action, so a tap doesn't shorten the 3.5 seconds.
    RoutineRunner::StartRoutine(ReturnLater());
}

void PlainScreens::OnPointer(PointerEvent& pointer)
{
    if (_tapped && !pointer.isTaken && pointer.IsPrimary() && pointer.phase == PointerEvent::Phase::Up) {
        // The action is taken out before it runs, because it may set the next one: after an error
        // it calls ShowMainScreen, which stores PlayNextMatch. Clearing it afterwards would wipe
        // that out.
        std::exchange(_tapped, nullptr)();
    }
}

void PlainScreens::Paint(Painter& painter)
{
    if (_line.empty()) {
        return;
    }
    static const std::shared_ptr<const Font> font = Font::Load("Lato-Bold");
    Font::Line line = font->Shape(_line);
    auto width = static_cast<float>(Screen::Width());
    auto height = static_cast<float>(Screen::Height());
    // The line's width is in units of the letter size, and 1.4 of them are margin. At 1080 by 1920
    // a line of width 8 gets 75.6, which is 7 % of the shorter side; one of width 20 gets 972 /
    // 21.4 = 45.4, so that it fills 90 % of the width at most.
    float size = std::min(std::min(width, height) * 0.07f, width * 0.9f / (line.width + 1.4f));
    Vector2 start{(width - line.width * size) * 0.5f, height * 0.3f};
    // Begins 0.7 of a letter size before the text and is 1.4 wider, which leaves the same margin
    // on both sides.
    painter.Fill({start.x - size * 0.7f, start.y - size * 0.6f, (line.width + 1.4f) * size, size * 1.9f},
                 {0.05f, 0.12f, 0.15f, 0.72f});
    painter.Text(line, start, size, Color::White());
}

} // namespace Orvanne::Kestrune
