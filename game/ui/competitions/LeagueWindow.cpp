#include "game/ui/competitions/LeagueWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueWindow> windowType;
const SceneType<LeagueFixtureRow> rowType;

const PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

std::shared_ptr<LeagueFixtures> NextFixture()
{
    return Player().CurrentLeague ? Player().CurrentLeague->GetNextFixture(Player().ID) : nullptr;
}

} // namespace

void LeagueFixtureRow::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Tile", &LeagueFixtureRow::_tile)("Text", &LeagueFixtureRow::_text)("Number", &LeagueFixtureRow::_number);
    fields.FindByName();
}

void LeagueFixtureRow::OnSetData()
{
    const LeagueFixtures& fixture = *Data();
    bool isNext = Data() == NextFixture();
    std::shared_ptr<PlayerData> opponent = fixture.TopPlayer;
    if (!opponent && Player().CurrentLeague) {
        opponent = Player().CurrentLeague->FindPlayerData(fixture.playerID_1);
    }
    _text->SetText(opponent && !opponent->Name.empty()
                       ? opponent->Name
                       : LocalizationManager::Format("league.schedule.matchnumber.format", fixture.day));
    _number->SetText(fixture.IsPlayed() ? fixture.ScoreString() : "");
    _tile->Get<Shape>()->Fill = Palette::Get(!fixture.IsPlayed() ? (isNext ? "ball" : "linen-2")
                                           : fixture.IsVictory() ? "good"
                                                                 : "bad");
    auto* day = _tile->GetInChildren<Label>(true);
    day->SetText(std::to_string(fixture.day));
    day->SetColor(Palette::Get(fixture.IsPlayed() ? "white" : isNext ? "ink" : "ink-2"));
}

void LeagueWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &LeagueWindow::_title)("Match", &LeagueWindow::_match)("EnergyText", &LeagueWindow::_energyText);
    fields("Balls", &LeagueWindow::_balls)("Fixtures", &LeagueWindow::_fixtures)("Play", &LeagueWindow::Play);
    fields.FindByName();
}

void LeagueWindow::OnOpened()
{
    _title->SetText(LocalizationManager::Text("league.level." + std::to_string(Player().LeagueLevel)));
    auto next = NextFixture();
    _match->SetText(next ? LocalizationManager::Format("league.schedule.matchnumber.format", next->day) : "");
    std::vector<std::shared_ptr<LeagueFixtures>> fixtures;
    if (Player().CurrentLeague) {
        fixtures = Player().CurrentLeague->Fixtures;
    }
    auto place = std::find(fixtures.begin(), fixtures.end(), next) - fixtures.begin();
    _fixtures->SetData(std::move(fixtures));
    _fixtures->ScrollToItem(static_cast<int>(place), true);
    _shownSecond = -1;
    ShowEnergy();
    PersonView{.Offset = {1.65f, 1.15f, -3.55f}, .Place = {0.52f, 0.77f}}.ShowPlayer();
}

void LeagueWindow::OnClosed()
{
    PersonView::Leave();
}

void LeagueWindow::Frame()
{
    if (IsOpened() && PlayerController::Now() / 1000 != _shownSecond) {
        ShowEnergy();
    }
}

void LeagueWindow::ShowEnergy()
{
    _shownSecond = PlayerController::Now() / 1000;
    int energy = Grid::PLC()->Energy();
    int ball = 0;
    for (const auto& child : _balls->Children()) {
        child->Get<IconView>()->Tint = Palette::Get(ball++ < energy ? "white" : "night-3");
    }
    int64_t next = Grid::PLC()->NextEnergyRestorationTime();
    _energyText->SetText(next > 0 ? LocalizationManager::Text("league.energy.next") + " " +
                                        TimeUtility::MillisecondsToTimer(next - PlayerController::Now())
                                  : "");
}

void LeagueWindow::Play()
{
    if (auto next = NextFixture()) {
        Close();
        Grid::SEC()->StartLeagueMatch(next);
    }
}

void LeagueWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
